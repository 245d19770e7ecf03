#include "game/framework/fsm/FsmManager.h"

REGISTER(FsmManager)

bool FsmManager::DestroyFsm(const TypeNamePair& key) {
    const auto found = m_Fsms.find(key);
    if (found == m_Fsms.end()) return false;
    const auto fsm = found->second;
    m_Fsms.erase(found);
    fsm->Shutdown();
    return true;
}

void FsmManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    for (const auto& [key, fsm] : std::map(m_Fsms))  // a copy: states may make and destroy machines
        if (m_Fsms.contains(key)) fsm->Update(elapseSeconds, realElapseSeconds);
}

void FsmManager::Shutdown() {
    while (!m_Fsms.empty()) DestroyFsm(m_Fsms.begin()->first);
}
