#pragma once

#include <any>
#include <memory>
#include <thread>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// Countdowns for features that show or act on a remaining time.
class TimerManager : public FrameworkModule {
    FIELDS(TimerManager, engine::Component)

    using Arguments = std::vector<std::any>;
    using OnTick = engine::Delegate<float>;  // the seconds left; below zero in the tick that completes the timer
    using OnComplete = engine::Delegate<>;
    using TimerHandler = engine::Delegate<const Arguments&>;

    struct Timer {
        int timerId = 0;
        float curTime = 0, time = 0;  // what is left, and of how much
        OnTick OnUpdate;
        TimerHandler OnComplete;
        bool isLoop = false, isUnscaled = false;
        Arguments Args;
        bool isRunning = true, isNeedRemove = false;
    };

    /// Answers the timer's id, which is never 0. Unscaled ones go on while the game is paused.
    int AddTimer(float time, OnTick onUpdate, OnComplete onComplete, bool isLoop = false, bool isUnscaled = false);
    /// The same, with values that are handed to the completion.
    int AddTimer(float time, OnTick onUpdate, TimerHandler onComplete, bool isLoop, bool isUnscaled, Arguments args);

    /// No callback comes after this call; the timer goes at the next tick.
    void RemoveTimer(int timerId);
    void RemoveAllTimer();

    std::shared_ptr<Timer> GetTimer(int timerId) const;

    /// Stops all of them; none calls after this.
    void DestroySystemTimer();

    int Priority() const override { return ModulePriority::Timer; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    void Stop(int timerId);  // keeps the remaining time
    void Resume(int timerId);
    void Restart(int timerId);
    void Reset(int timerId, float time, bool isLoop, bool isUnscaled);
    void Reset(int timerId, float time, OnTick onUpdate, TimerHandler onComplete, bool isLoop, bool isUnscaled);
    void RemoveTimerImmediate(const std::shared_ptr<Timer>& timer);
    bool IsRunning(int timerId) const;
    float GetLeftTime(int timerId) const;  // 0 for one that is not there
    /// Calls back again and again on a thread of its own: what touches the game goes through `Tasks::Post`.
    std::jthread& AddSystemTimer(std::function<void()> callback,
                                 std::chrono::milliseconds interval = std::chrono::milliseconds(1000));

private:
    using Timers = std::vector<std::shared_ptr<Timer>>;  // by the time that was left when they came

    Timers& ListOf(const Timer& timer) { return timer.isUnscaled ? unscaledTimerList : timerList; }
    void Insert(const std::shared_ptr<Timer>& timer);
    void Tick(Timers& list, float elapsed);

    int curTimerId = 0;
    Timers timerList, unscaledTimerList;
    Timers ticked;  // callbacks may change the list that is walked; this keeps its room from tick to tick
    std::deque<std::jthread> tickerList;
};
