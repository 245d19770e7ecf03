// Unused: the speed is that of GameModule::Base, and things happen later by Component::After.
#include "game/shared/timing/GameSpeedMgr.h"

#include "engine/core/Application.h"

using namespace engine;

REGISTER(GameSpeedMgr)
REGISTER(DelayProcessor)

void GameSpeedMgr::SetGameSpeed(float speed) { Time::SetScale(gameSpeed = speed); }

static PerRun<Ref<DelayProcessor>> newest;

Ref<DelayProcessor> DelayProcessor::Instance() { return *newest; }
void DelayProcessor::Awake() { newest = this; }

void DelayProcessor::DelayProcessFunc(float time, std::function<void()> action) {
    auto later = [](float time, std::function<void()> action) -> Routine {
        co_await Seconds(time);
        if (action) action();
    };
    StartUntilHidden(later(time, std::move(action)));
}
