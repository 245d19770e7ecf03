/*
 * Keeps the table of component classes by name and hands a component's routines and delayed calls
 * to the current World's tasks. The ways of starting differ in what hiding the object does: Start
 * waits, StartUntilHidden ends, After and Every go on.
 */
#include "engine/core/Component.h"

#include "engine/core/Fields.h"
#include "engine/core/World.h"

namespace engine {

namespace {
// Made at its first use, because registrations in other source files may run before this file's
// own static variables are set up.
auto& Classes() {
    static std::unordered_map<std::string, ComponentClass> classes;
    return classes;
}

// Takes `call` by value: a coroutine keeps its parameters, while a reference would dangle once
// Every has returned. With an interval of 0.5 and 0.7 seconds too many, the next wait is 0 and the
// other 0.2 are dropped.
Routine Repeat(float first, float interval, std::function<void()> call) {
    for (Seconds pause(first);; pause.left = std::max(pause.left + interval, 0.f)) {
        co_await pause;  // by what a frame was too long, the next wait is shorter
        call();
    }
}
Routine Later(float seconds, std::function<void()> call) {
    co_await Seconds(seconds);
    call();
}
}  // namespace

// The pointer stays good when more classes are added, as an unordered_map does not move its
// elements.
const ComponentClass* ComponentClass::Find(std::string_view name) {
    auto found = Classes().find(std::string(name));
    return found == Classes().end() ? nullptr : &found->second;
}

/// Runs before the program begins, which then does not: layouts could not tell two classes of one name apart.
void ComponentClass::Add(const ComponentClass& type) {
    if (!Classes().emplace(type.name, type).second)
        throw std::logic_error(fmt::format("Two component classes are registered as {}.", type.name));
}

const FieldList& Component::Fields() {
    static const FieldList none{"Component", nullptr, nullptr, {}};
    return none;
}

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    // On an inactive object only the flag changes. A change needs `object_` to be set, so it
    // cannot be made in a constructor.
    if (!object_->IsActive()) return;
    if (enabled)
        World::Current().Enable(*this);
    else
        World::Current().Disable(*this, false);
}

Ref<RunningRoutine> Component::Start(Routine routine) {
    return World::Current().tasks.Begin({}, std::move(routine), this, this, WhenHidden::Wait);
}
Ref<RunningRoutine> Component::Start(std::function<Routine()> routine) {
    // The function itself is handed over, not just the routine it makes, since a coroutine lambda
    // reads its captures from the function object.
    return World::Current().tasks.Begin(std::move(routine), {}, this, this, WhenHidden::Wait);
}
Ref<RunningRoutine> Component::StartUntilHidden(Routine routine) {
    return World::Current().tasks.Begin({}, std::move(routine), this, this, WhenHidden::End);
}
Ref<RunningRoutine> Component::StartUntilHidden(std::function<Routine()> routine) {
    return World::Current().tasks.Begin(std::move(routine), {}, this, this, WhenHidden::End);
}
void Component::StopRoutines() { World::Current().tasks.StopStartedBy(this); }

Ref<RunningRoutine> Component::After(float seconds, std::function<void()> call) {
    return World::Current().tasks.Begin({}, Later(seconds, std::move(call)), this, this, WhenHidden::GoOn);
}
Ref<RunningRoutine> Component::Every(float first, float interval, std::function<void()> call) {
    return World::Current().tasks.Begin({}, Repeat(first, interval, std::move(call)), this, this, WhenHidden::GoOn);
}

}  // namespace engine
