#pragma once

#include <vector>

#include "engine/core/Object.h"

namespace Match3Core {

/// What pops up beside a locked booster and tells from which level it can be used. One at a time.
namespace LockHint {
void Show(const engine::Ref<engine::Object>& hint, int unlockLevel, float seconds);
void Shrink(const engine::Ref<engine::Object>& hint);  // if it is shown
}  // namespace LockHint

}  // namespace Match3Core
