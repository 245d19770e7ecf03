#pragma once
#include <string>

#include "engine/render/DrawList.h"

/// A white number with a dark edge, for pieces that count. `place` is the middle of a cell that is one unit wide.
void DrawBoardNumber(engine::DrawList& list, const std::string& text, const engine::Mat4& place,
                     const engine::DrawStyle& style);
