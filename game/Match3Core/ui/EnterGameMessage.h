#pragma once
#include <functional>

#include "engine/core/Enum.h"

namespace Match3Core {

/// Why the panel before a level opens: from the garage, for the next level, or for another try.
ENUM(EnterGameType, int, Normal, Continue, GameLose)

struct EnterGameMessage {
    EnterGameType Type = EnterGameType::Normal;
    std::function<void()> NeedClose;  // called when the panel opens
};

}  // namespace Match3Core
