// Unused: the speed is that of GameModule::Base, and things happen later by Component::After.
#pragma once
#include "engine/core/Fields.h"

/// Sets the speed of the game; 0 pauses it.
class GameSpeedMgr : public engine::Component {
    FIELDS(GameSpeedMgr, engine::Component, gameSpeed, RefreshGameSpeed)
    float gameSpeed = 1;

    float GameSpeed() const { return gameSpeed; }
    void SetGameSpeed(float speed);
    void RefreshGameSpeed() { SetGameSpeed(gameSpeed); }
    void Awake() override { RefreshGameSpeed(); }
};

/// Calls things later, for those who have no object of their own.
class DelayProcessor : public engine::Component {
    FIELDS(DelayProcessor, engine::Component)
    static engine::Ref<DelayProcessor> Instance();

    /// Never happens if this object is hidden before.
    void DelayProcessFunc(float time, std::function<void()> action);
    void Awake() override;
};
