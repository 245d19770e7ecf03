#pragma once
#include "engine/core/Object.h"

namespace Match3Core {

/// Pops up beside a locked booster for a while and tells from which level it can be used.
void ShowLockHint(const engine::Ref<engine::Object>& hint, int unlockLevel, float seconds);

}  // namespace Match3Core
