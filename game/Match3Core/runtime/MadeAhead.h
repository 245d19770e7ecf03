#pragma once

namespace Match3Core {

/// Once a level and its views are built: makes, loads and sets aside what its blasts will need, so that the first is as
/// smooth as the later.
void MakeAhead();

}  // namespace Match3Core
