#pragma once
#include "engine/core/RecycledList.h"

namespace QzMatch3 {

class Slot;
/// Some slots of a board.
using Slots = engine::RecycledList<Slot*>;

}  // namespace QzMatch3
