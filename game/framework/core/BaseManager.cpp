#include "game/framework/core/BaseManager.h"

#include "engine/core/Time.h"

REGISTER(BaseManager)

void BaseManager::Awake() {
    FrameworkModule::Awake();
    SetGameSpeed(m_GameSpeed);
}

void BaseManager::SetGameSpeed(float speed) {
    m_GameSpeed = std::max(speed, 0.0f);
    engine::Time::SetScale(m_GameSpeed);
}
