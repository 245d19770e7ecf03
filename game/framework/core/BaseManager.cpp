/*
 * Holds the settings of the run and applies them to the engine. Each setter stores its value and
 * passes it on at once, and Awake sends the stored values through the same setters, so both ways
 * follow the same rules.
 */
#include "game/framework/core/BaseManager.h"

#include "engine/app/Pace.h"
#include "engine/core/Time.h"
#include "game/framework/log/DefaultLogHelper.h"

REGISTER(BaseManager)

void BaseManager::Awake() {
    FrameworkModule::Awake();
    FrameworkLog::SetLogHelper(std::make_shared<DefaultLogHelper>());
    SetFrameRate(m_FrameRate);
    SetGameSpeed(m_GameSpeed);
    SetRunInBackground(m_RunInBackground);
    SetNeverSleep(m_NeverSleep);
}

void BaseManager::Shutdown() { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); }

void BaseManager::SetFrameRate(int framesPerSecond) {
    m_FrameRate = framesPerSecond;
    engine::Pace::Current().frameRate = framesPerSecond;
}

void BaseManager::SetRunInBackground(bool runs) {
    m_RunInBackground = runs;
    engine::Pace::Current().runsInBackground = runs;
}

void BaseManager::SetNeverSleep(bool never) {
    m_NeverSleep = never;
    engine::Pace::Current().KeepScreenOn(never);
}

void BaseManager::SetGameSpeed(float speed) {
    // The stored speed is clamped too: -2 becomes 0, which IsGamePaused reads as paused.
    m_GameSpeed = std::max(speed, 0.0f);
    engine::Time::SetScale(m_GameSpeed);
}
