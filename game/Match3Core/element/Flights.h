#pragma once
#include "engine/render/Sprite.h"
#include "game/Match3Core/runtime/Board.h"

/// Collected things on their way to the icon of the goal `flag`, at `endPos`. The board's clock decides when they
/// arrive, whether somebody looks or not; each arrival counts.
namespace Match3Core::TargetTool {

/// A colour piece: a copy that homes in on the icon.
void HandleStandardElement(Board& board, const engine::Ref<Element>& element, int flag, engine::Vec3 endPos, int layer);
/// A chest gives up its pearl.
void HandlePearlElement(Board& board, const engine::Ref<Element>& element, int flag, engine::Vec3 collectEndPos);
/// Any other piece: it is lifted out of the board, wobbles and goes.
void HandleVaseElement(Board& board, const engine::Ref<Element>& element, int flag, engine::Vec3 collectEndPos);
/// The same with a picture.
void HandlePicture(Board& board, const engine::Ref<engine::Sprite>& picture, engine::Vec3 position, int flag,
                   engine::Vec3 endPos);

}  // namespace Match3Core::TargetTool
