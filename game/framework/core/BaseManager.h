#pragma once

#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// The settings of the run. Each takes effect as it is set.
class BaseManager : public FrameworkModule {
    FIELDS(BaseManager, engine::Component, m_FrameRate, m_GameSpeed, m_RunInBackground, m_NeverSleep)

    int FrameRate() const { return m_FrameRate; }
    void SetFrameRate(int framesPerSecond);

    float GameSpeed() const { return m_GameSpeed; }
    void SetGameSpeed(float speed);  // 0 pauses the game
    bool IsGamePaused() const { return m_GameSpeed <= 0; }
    bool IsNormalGameSpeed() const { return m_GameSpeed == 1; }
    void PauseGame() { SetGameSpeed(0); }
    void ResetNormalGameSpeed() { SetGameSpeed(1); }

    bool RunInBackground() const { return m_RunInBackground; }
    void SetRunInBackground(bool runs);

    /// The screen stays on however long nobody touches it.
    bool NeverSleep() const { return m_NeverSleep; }
    void SetNeverSleep(bool never);

    void Awake() override;
    void Shutdown() override;

private:
    int m_FrameRate = 60;
    float m_GameSpeed = 1;
    bool m_RunInBackground = false;
    bool m_NeverSleep = false;
};
