/*
 * Counts timers down in two lists, one fed with game time and one with real time, and calls back
 * as they pass zero. Callbacks may add, remove or reset timers, so a tick walks a snapshot,
 * removal is first a flag, and the list itself is swept at the end. System timers are separate:
 * each sleeps on its own thread and shares nothing with the lists.
 */
#include "game/framework/timer/TimerManager.h"

#include <condition_variable>

REGISTER(TimerManager)

namespace {
TimerManager::TimerHandler WithoutArguments(TimerManager::OnComplete call) {
    return [call = std::move(call)](const TimerManager::Arguments&) { call(); };
}
}  // namespace

int TimerManager::AddTimer(float time, OnTick onUpdate, OnComplete onComplete, bool isLoop, bool isUnscaled) {
    return AddTimer(time, std::move(onUpdate), WithoutArguments(std::move(onComplete)), isLoop, isUnscaled, {});
}

int TimerManager::AddTimer(float time, OnTick onUpdate, TimerHandler onComplete, bool isLoop, bool isUnscaled,
                           Arguments args) {
    // The id is raised before use, so the first timer gets 1.
    Insert(std::make_shared<Timer>(Timer{++curTimerId, time, time, std::move(onUpdate), std::move(onComplete), isLoop,
                                         isUnscaled, std::move(args)}));
    return curTimerId;
}

void TimerManager::Insert(const std::shared_ptr<Timer>& timer) {
    Timers& list = ListOf(*timer);
    // Goes before the first timer with more time left, hence after its equals: a new 3 in a list
    // of 1, 3, 5 lands between 3 and 5. The list is not sorted again when times change later.
    list.insert(std::ranges::find_if(list, [&](const auto& other) { return other->curTime > timer->curTime; }), timer);
}

std::shared_ptr<TimerManager::Timer> TimerManager::GetTimer(int timerId) const {
    for (const Timers* list : {&timerList, &unscaledTimerList})
        for (const auto& timer : *list)
            if (timer->timerId == timerId) return timer;
    return nullptr;
}

void TimerManager::RemoveTimerImmediate(const std::shared_ptr<Timer>& timer) {
    if (!timer) return;
    timer->isNeedRemove = true;  // for a tick that is under way
    // The argument may be a reference to the very list element that is erased, so a copy is
    // compared while elements shift.
    std::erase(ListOf(*timer), std::shared_ptr(timer));
}

void TimerManager::RemoveTimer(int timerId) {
    // The timer stays in its list until the tick sweeps it, so GetTimer still finds it and Reset
    // can bring it back.
    if (auto timer = GetTimer(timerId)) timer->isNeedRemove = true;
}
void TimerManager::RemoveAllTimer() {
    for (Timers* list : {&timerList, &unscaledTimerList})
        for (const auto& timer : std::exchange(*list, {})) timer->isNeedRemove = true;
}
void TimerManager::Stop(int timerId) {
    if (auto timer = GetTimer(timerId)) timer->isRunning = false;
}
void TimerManager::Resume(int timerId) {
    if (auto timer = GetTimer(timerId)) timer->isRunning = true;
}
void TimerManager::Restart(int timerId) {
    if (auto timer = GetTimer(timerId)) {
        timer->isRunning = true;
        timer->curTime = timer->time;
    }
}

void TimerManager::Reset(int timerId, float time, bool isLoop, bool isUnscaled) {
    const auto timer = GetTimer(timerId);
    if (!timer) return;
    timer->curTime = timer->time = time;
    timer->isLoop = isLoop;
    if (timer->isUnscaled != isUnscaled) {
        // The flag picks the list, so the timer has to leave the old list before the flag changes
        // and join the new one after.
        RemoveTimerImmediate(timer);
        timer->isUnscaled = isUnscaled;
        Insert(timer);
    }
    // Clears the mark that the move above has set, and also an earlier RemoveTimer.
    timer->isNeedRemove = false;
}
void TimerManager::Reset(int timerId, float time, OnTick onUpdate, TimerHandler onComplete, bool isLoop,
                         bool isUnscaled) {
    if (auto timer = GetTimer(timerId)) {
        timer->OnUpdate = std::move(onUpdate);
        timer->OnComplete = std::move(onComplete);
    }
    // Does nothing for an unknown id, and leaves the timer's Args as they were.
    Reset(timerId, time, isLoop, isUnscaled);
}

bool TimerManager::IsRunning(int timerId) const {
    const auto timer = GetTimer(timerId);
    return timer && timer->isRunning;
}
float TimerManager::GetLeftTime(int timerId) const {
    const auto timer = GetTimer(timerId);
    return timer ? timer->curTime : 0;
}

void TimerManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Tick(timerList, elapseSeconds);
    Tick(unscaledTimerList, realElapseSeconds);
}

void TimerManager::Tick(Timers& list, float elapsed) {
    ticked.assign(list.begin(), list.end());  // timers that come now are first ticked in the next frame
    for (const auto& timer : ticked) {
        if (timer->isNeedRemove || !timer->isRunning) continue;
        timer->curTime -= elapsed;
        OnTick(timer->OnUpdate)(timer->curTime);  // a copy: the call may reset its timer
        if (timer->curTime > 0 || timer->isNeedRemove) continue;
        TimerHandler(timer->OnComplete)(timer->Args);
        if (timer->isLoop)
            timer->curTime += timer->time;
        else if (timer->curTime <= 0)  // else its completion has started it anew
            timer->isNeedRemove = true;
    }

    // A long frame may span several periods: each counts.
    const auto isOnTime = [](const auto& timer) {
        // A loop with no period would never get above zero, so it is left out here and completes
        // once per tick.
        return !timer->isLoop || timer->time <= 0 || timer->curTime > 0 || timer->isNeedRemove;
    };
    // Each pass calls every overdue timer once. A loop of period 1 with 1 left, after a frame of
    // 2.5, falls to -1.5, completes above and stands at -0.5; one pass here completes it again and
    // leaves 0.5.
    for (std::erase_if(ticked, isOnTime); !ticked.empty(); std::erase_if(ticked, isOnTime))
        for (const auto& timer : ticked) {
            TimerHandler(timer->OnComplete)(timer->Args);
            timer->curTime += timer->time;
        }
    std::erase_if(list, [](const auto& timer) { return timer->isNeedRemove; });
}

std::jthread& TimerManager::AddSystemTimer(std::function<void()> callback, std::chrono::milliseconds interval) {
    // A deque keeps the returned reference valid when more threads are added at its end.
    return tickerList.emplace_back([callback = std::move(callback), interval](std::stop_token stop) {
        std::mutex mutex;
        std::condition_variable_any sleep;
        std::unique_lock lock(mutex);
        while (!sleep.wait_for(lock, stop, interval, [&] { return stop.stop_requested(); })) callback();
    });
}

// Destroying a jthread requests its stop and joins it, so this waits for a callback in progress.
// It must not be called from such a callback, as a thread cannot join itself.
void TimerManager::DestroySystemTimer() { tickerList.clear(); }

void TimerManager::Shutdown() {
    RemoveAllTimer();
    DestroySystemTimer();
}
