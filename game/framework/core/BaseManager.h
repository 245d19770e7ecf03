#pragma once

#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// The settings of the run. Each takes effect as it is set.
class BaseManager : public FrameworkModule {
    FIELDS(BaseManager, engine::Component, m_FrameRate, m_GameSpeed, m_RunInBackground, m_NeverSleep)

    void SetFrameRate(int framesPerSecond);
    void SetGameSpeed(float speed);  // 0 pauses the game
    void SetRunInBackground(bool runs);
    /// The screen stays on however long nobody touches it.
    void SetNeverSleep(bool never);

    void Awake() override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    int FrameRate() const { return m_FrameRate; }
    float GameSpeed() const { return m_GameSpeed; }
    void PauseGame() { SetGameSpeed(0); }
    bool IsGamePaused() const { return m_GameSpeed <= 0; }
    bool IsNormalGameSpeed() const { return m_GameSpeed == 1; }
    void ResetNormalGameSpeed() { SetGameSpeed(1); }
    bool RunInBackground() const { return m_RunInBackground; }
    bool NeverSleep() const { return m_NeverSleep; }

private:
    int m_FrameRate = 60;
    float m_GameSpeed = 1;
    bool m_RunInBackground = false;
    bool m_NeverSleep = false;
};
