#pragma once
#include <memory>
#include <vector>

namespace Match3Core {

/// Keeps pages of pictures from being dropped as unused.
using HeldPages = std::vector<std::shared_ptr<void>>;

/// Once a level and its views are built: makes, loads and sets aside what its blasts will need, so that the first is as
/// smooth as the later.
[[nodiscard]] HeldPages MakeAhead();

}  // namespace Match3Core
