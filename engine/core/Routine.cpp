/*
 * Runs coroutines step by step on the main loop. Begin gives a routine its first step at once and
 * puts it on the list; Tasks::Step then makes posted calls, steps each routine that may run, and
 * clears away those that ended. Stopping only marks a routine as dead, so the list keeps its shape
 * until that clearing. Waits are polled by Routine::Step and end when their IsOver says so.
 */
#include "engine/core/Routine.h"

#include <mutex>

#include "engine/core/Application.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

bool Routine::Step() {
    if (IsDone()) return false;
    // What runs now may drop this routine, so only the handle is used from here on.
    const Handle handle = handle_;
    promise_type& promise = handle.promise();
    struct Running {
        Handle handle;
        ~Running() {
            handle.promise().running = false;
            // A frame must not be destroyed while it runs, so one dropped meanwhile goes here, on
            // the way out, also after an error.
            if (handle.promise().dropped) handle.destroy();
        }
    };
    // A routine that gets to step itself is already under way and counts as unfinished.
    if (promise.running) return true;
    promise.running = true;
    const Running running{handle};
    if (promise.wait) {
        if (!promise.wait->IsOver()) return !promise.dropped;
        promise.wait = nullptr;
        if (promise.dropped) return false;
    }
    handle.resume();
    // Taken out before it is thrown, so the promise no longer holds it.
    if (promise.error) std::rethrow_exception(std::exchange(promise.error, nullptr));
    // Worked out before Running ends, which may destroy the frame.
    return !handle.done() && !promise.dropped;
}

// Each poll takes off one delta: 0.05 seconds at 0.02 a step are over at the third poll.
bool Seconds::IsOver() { return (left -= Time::Delta()) <= 0; }
bool RealSeconds::IsOver() { return (left -= Time::RealDelta()) <= 0; }

bool FixedStep::IsOver() {
    // Below 0 means not polled yet. At a count of 10, from becomes 9 and the wait is over at once;
    // at 0 it waits for the first step.
    if (from < 0) from = Time::FixedSteps() - (Time::FixedSteps() > 0 ? 1 : 0);
    return Time::FixedSteps() > from;
}

bool All::IsOver() {
    bool over = true;
    for (Routine& routine : routines) {
        try {
            // All are stepped even when an earlier one is unfinished, so they advance side by
            // side. The first error ends the wait for the rest too.
            if (routine.Step()) over = false;
        } catch (...) {
            error = std::current_exception();
            return true;
        }
    }
    return over;
}

void RunningRoutine::Stop() {
    Die();  // taken off the list, and its frame dropped, when the list is next stepped
}

namespace {
std::mutex postedLock;
std::vector<std::function<void()>> posted;
}  // namespace

void Tasks::Post(std::function<void()> call) {
    std::lock_guard lock(postedLock);
    posted.push_back(std::move(call));
}

Ref<RunningRoutine> Tasks::Run(Routine routine) {
    return World::Current().tasks.Begin({}, std::move(routine), nullptr, nullptr, WhenHidden::GoOn);
}
Ref<RunningRoutine> Tasks::Run(std::function<Routine()> routine) {
    return World::Current().tasks.Begin(std::move(routine), {}, nullptr, nullptr, WhenHidden::GoOn);
}
Ref<RunningRoutine> Tasks::After(float seconds, std::function<void()> call, Managed* life) {
    // The values are parameters, not captures: they are copied into the coroutine's frame and
    // outlast this lambda.
    auto later = [](float seconds, std::function<void()> call) -> Routine {
        co_await Seconds(seconds);
        call();
    };
    return World::Current().tasks.Begin({}, later(seconds, std::move(call)), nullptr, life, WhenHidden::GoOn);
}

namespace {
/// An error ends the routine it happened in, and nothing else.
bool StepSafely(Routine& routine, const Component* owner) {
    try {
        return routine.Step();
    } catch (const std::exception& error) {
        Log::Error("{}: a routine ended: {}", owner ? owner->GetObject().Path() : "main loop", error.what());
    }
    return false;
}
}  // namespace

Ref<RunningRoutine> Tasks::Begin(std::function<Routine()> maker, Routine routine, Component* owner, Managed* life,
                                 WhenHidden whenHidden) {
    Ref<RunningRoutine> running = Make<RunningRoutine>();
    running->maker_ = std::move(maker);
    // Called from where it is stored, because a coroutine lambda reads its captures from the
    // closure, which must live as long as the frame.
    running->routine_ = running->maker_ ? running->maker_() : std::move(routine);
    running->owner_ = owner;
    running->life_ = life;
    running->whenHidden_ = whenHidden;
    const bool isOver = !StepSafely(running->routine_, owner);
    // The first step may have hidden the owner while this routine was not yet on the list, where
    // OnHidden could not find it. Any kind but GoOn needs an owner.
    if (isOver || (whenHidden == WhenHidden::End && !owner->GetObject().IsActive())) running->Die();
    running_.push_back(running);  // one that has ended too: the next step lets go of what it holds
    return running;
}

void Tasks::Step() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(postedLock);
        // Taken out under the lock but called without it, so a call may post again; that one waits
        // for the next step.
        calls.swap(posted);
    }
    if (Application::Current().IsQuitting()) calls.clear();  // they are for this run, not for the next
    for (auto& call : calls) {
        try {
            call();
        } catch (const std::exception& error) {
            Log::Error("A posted call failed: {}", error.what());
        }
    }
    const size_t count = running_.size();  // those that start now had their first step
    for (size_t i = 0; i < count; ++i) {
        // A copy, because a step may start other routines and make the list move its elements.
        const Ref<RunningRoutine> running = running_[i];
        if (!running) continue;
        // A life that was given and has ended; a routine begun without one is never orphaned.
        const bool isOrphaned = running->life_.Identity() && !running->life_;
        // Its waits are not polled either, so the seconds of a hidden owner stand still.
        if (!isOrphaned && running->whenHidden_ == WhenHidden::Wait && !running->owner_->GetObject().IsActive())
            continue;
        if (isOrphaned || !StepSafely(running->routine_, running->owner_)) running->Die();
    }
    // What a routine held goes with it, and may stop others: the list must be whole by then.
    const auto ended = std::stable_partition(running_.begin(), running_.end(),
                                             [](const Ref<RunningRoutine>& running) { return bool(running); });
    const std::vector<Ref<RunningRoutine>> gone(std::make_move_iterator(ended),
                                                std::make_move_iterator(running_.end()));
    running_.erase(ended, running_.end());
    // Its owner may keep the handle for ever, and must not be kept in turn.
    for (const Ref<RunningRoutine>& running : gone) {
        // The frame goes before the maker, whose captures it may still use.
        running->routine_ = {};
        running->maker_ = nullptr;
        running->life_ = nullptr;
    }
}

template <class Which> void Tasks::Stop(Which which) {
    // Only marks, so it can be called from a routine while Step walks the list.
    for (size_t i = 0; i < running_.size(); ++i)
        if (running_[i] && which(*running_[i])) running_[i]->Die();
}

void Tasks::StopAllOf(const Component* owner) {
    Stop([&](const RunningRoutine& one) { return one.owner_ == owner; });
}
void Tasks::StopStartedBy(const Component* owner) {
    Stop([&](const RunningRoutine& one) { return one.owner_ == owner && one.whenHidden_ != WhenHidden::GoOn; });
}
void Tasks::StopStartedWithin(const Object& object) {
    Stop([&](const RunningRoutine& one) {
        // The kind is asked first, since routines that go on may have no owner.
        return one.whenHidden_ != WhenHidden::GoOn && one.owner_->GetObject().IsWithin(&object);
    });
}
void Tasks::OnHidden(const Component& owner) {
    Stop([&](const RunningRoutine& one) { return one.owner_ == &owner && one.whenHidden_ == WhenHidden::End; });
}

}  // namespace engine
