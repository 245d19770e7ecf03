#include "game/framework/timer/TimerManager.h"

REGISTER(TimerManager)

int TimerManager::AddTimer(float time, OnTick onUpdate, OnComplete onComplete, bool isLoop, bool isUnscaled) {
    auto timer = std::make_shared<Timer>(
        Timer{++curTimerId, time, time, std::move(onUpdate), std::move(onComplete), isLoop, isUnscaled});
    Insert(timer);
    return timer->timerId;
}

void TimerManager::Insert(const std::shared_ptr<Timer>& timer) {
    timerList.insert(std::find_if(timerList.begin(), timerList.end(),
                                  [&](const auto& other) { return other->curTime > timer->curTime; }),
                     timer);
}

std::shared_ptr<TimerManager::Timer> TimerManager::GetTimer(int timerId) const {
    for (const auto& timer : timerList)
        if (timer->timerId == timerId) return timer;
    return nullptr;
}

void TimerManager::RemoveTimer(int timerId) {
    if (auto timer = GetTimer(timerId)) timer->isNeedRemove = true;
}
void TimerManager::RemoveAllTimer() {
    for (const auto& timer : timerList) timer->isNeedRemove = true;
    timerList.clear();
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
    timer->isNeedRemove = false;
    if (timer->isUnscaled == isUnscaled) return;
    timer->isUnscaled = isUnscaled;
    std::erase(timerList, timer);
    Insert(timer);
}
void TimerManager::Reset(int timerId, float time, OnTick onUpdate, OnComplete onComplete, bool isLoop,
                         bool isUnscaled) {
    if (auto timer = GetTimer(timerId)) {
        timer->onUpdate = std::move(onUpdate);
        timer->onComplete = std::move(onComplete);
    }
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
    Tick(false, elapseSeconds);
    Tick(true, realElapseSeconds);
}

void TimerManager::Tick(bool unscaled, float elapsed) {
    Timers present;  // callbacks may change the list; timers that come now are first ticked in the next frame
    for (const auto& timer : timerList)
        if (timer->isUnscaled == unscaled) present.push_back(timer);

    Timers late;
    for (const auto& timer : present) {
        if (timer->isNeedRemove || !timer->isRunning) continue;
        timer->curTime -= elapsed;
        timer->onUpdate(timer->curTime);
        if (timer->curTime > 0 || timer->isNeedRemove) continue;
        timer->onComplete();
        if (!timer->isLoop)
            timer->isNeedRemove = true;
        else if ((timer->curTime += timer->time) <= 0 && timer->time > 0)
            late.push_back(timer);
    }
    // A long frame may span several periods: each counts.
    for (; !late.empty();
         std::erase_if(late, [](const auto& timer) { return timer->curTime > 0 || timer->isNeedRemove; }))
        for (const auto& timer : late) {
            timer->onComplete();
            timer->curTime += timer->time;
        }
    std::erase_if(timerList, [&](const auto& timer) { return timer->isUnscaled == unscaled && timer->isNeedRemove; });
}
