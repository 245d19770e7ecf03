/*
 * Wraps a delay and a task in a routine that owns both, and hands it to the host component to run.
 */
#include "game/Match3Core/runtime/Timer.h"

namespace Match3Core {

namespace {
engine::Routine DoTask(float delay, Timer::Task task) {
    co_await engine::Seconds(delay);
    task();
}
}  // namespace

engine::Ref<engine::RunningRoutine> Timer::Schedule(engine::Component& behaviour, float delay, Task task) {
    return behaviour.StartUntilHidden(DoTask(delay, std::move(task)));
}

}  // namespace Match3Core
