#include "game/framework/core/BaseManager.h"

#include "engine/core/Time.h"
#include "game/framework/log/DefaultLogHelper.h"

REGISTER(BaseManager)

void BaseManager::Awake() {
    FrameworkModule::Awake();
    FrameworkLog::SetLogHelper(std::make_shared<DefaultLogHelper>());
    SetGameSpeed(m_GameSpeed);
}

void BaseManager::SetGameSpeed(float speed) {
    m_GameSpeed = std::max(speed, 0.0f);
    engine::Time::SetScale(m_GameSpeed);
}
