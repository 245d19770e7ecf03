#pragma once
#include <functional>

#include "engine/core/Component.h"

namespace Match3Core {

/// Delayed tasks of dialogs and panels. They go by the game's time, so a pause of the board does not hold them up.
class Timer {
public:
    using Task = std::function<void()>;

    /// The task is lost when its host is hidden or destroyed before; Component::After outlasts the hiding.
    static engine::Ref<engine::RunningRoutine> Schedule(engine::Component& behaviour, float delay, Task task);
};

}  // namespace Match3Core
