#pragma once
#include <memory>
#include <vector>

#include "engine/core/Routine.h"

namespace Match3Core {

/// Keeps pages of pictures from being dropped as unused.
using HeldPages = std::vector<std::shared_ptr<void>>;

/// Once a level and its views are built: makes, loads and sets aside what its blasts will need, so that the first is as
/// smooth as the later.
void MakeAhead();
/// Sends the pictures of blasts to the graphics processor, a page a frame: all at once would hold up the curtain.
engine::Routine SendPages(HeldPages& held);

}  // namespace Match3Core
