#pragma once
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// Countdowns for features that show or act on a remaining time.
class TimerManager : public FrameworkModule {
    FIELDS(TimerManager, engine::Component)

    using OnTick = engine::Delegate<float>;  // the seconds left; below zero in the tick that completes the timer
    using OnComplete = engine::Delegate<>;

    /// Answers the timer's id, which is never 0. Unscaled ones go on while the game is paused.
    int AddTimer(float time, OnTick onUpdate, OnComplete onComplete, bool isLoop = false, bool isUnscaled = false);
    /// No callback comes after this call.
    void RemoveTimer(int timerId);
    void RemoveAllTimer();

    void Stop(int timerId);  // keeps the remaining time
    void Resume(int timerId);
    void Restart(int timerId);
    void Reset(int timerId, float time, bool isLoop, bool isUnscaled);
    void Reset(int timerId, float time, OnTick onUpdate, OnComplete onComplete, bool isLoop, bool isUnscaled);
    bool IsRunning(int timerId) const;
    float GetLeftTime(int timerId) const;  // 0 for one that is not there

    int Priority() const override { return ModulePriority::Timer; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { RemoveAllTimer(); }

private:
    struct Timer {
        int timerId = 0;
        float curTime = 0, time = 0;
        OnTick onUpdate;
        OnComplete onComplete;
        bool isLoop = false, isUnscaled = false;
        bool isRunning = true, isNeedRemove = false;
    };
    using Timers = std::vector<std::shared_ptr<Timer>>;

    std::shared_ptr<Timer> GetTimer(int timerId) const;
    void Insert(const std::shared_ptr<Timer>& timer);
    void Tick(bool unscaled, float elapsed);

    int curTimerId = 0;
    Timers timerList;  // by the time that was left when they came
};
