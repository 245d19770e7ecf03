#pragma once
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// The run's speed; 0 pauses the game.
class BaseManager : public FrameworkModule {
    FIELDS(BaseManager, engine::Component, m_GameSpeed)

    float GameSpeed() const { return m_GameSpeed; }
    void SetGameSpeed(float speed);
    bool IsGamePaused() const { return m_GameSpeed <= 0; }
    bool IsNormalGameSpeed() const { return m_GameSpeed == 1; }
    void PauseGame() { SetGameSpeed(0); }
    void ResetNormalGameSpeed() { SetGameSpeed(1); }

    void Awake() override;

    float m_GameSpeed = 1;
};
