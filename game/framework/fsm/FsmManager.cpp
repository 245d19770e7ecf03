/*
 * Keeps the state machines by owner type and name, updates them and shuts them down. An update
 * walks a copied list of plain pointers, so states may create or destroy machines on the way.
 * While that list is filled, DestroyFsm parks what it takes from the map instead of releasing it,
 * which keeps the pointers valid.
 */
#include "game/framework/fsm/FsmManager.h"

REGISTER(FsmManager)

FsmBase* FsmManager::GetFsm(std::type_index ownerType, std::string name) const {
    const auto found = m_Fsms.find({ownerType, std::move(name)});
    return found == m_Fsms.end() ? nullptr : found->second.get();
}

std::vector<FsmBase*> FsmManager::GetAllFsms() const {
    std::vector<FsmBase*> all;
    GetAllFsms(&all);
    return all;
}

void FsmManager::GetAllFsms(std::vector<FsmBase*>* results) const {
    if (!results) throw FrameworkException("Results is invalid.");
    results->clear();
    for (const auto& [key, fsm] : m_Fsms) results->push_back(fsm.get());
}

bool FsmManager::DestroyFsm(std::type_index ownerType, std::string name) {
    auto found = m_Fsms.extract({ownerType, std::move(name)});
    if (!found) return false;
    // The machine has left the map already, so a state that asks for it while leaving finds
    // nothing and cannot destroy it twice.
    found.mapped()->Shutdown();
    if (!m_TempFsms.empty()) m_Destroyed.push_back(std::move(found.mapped()));
    return true;
}

bool FsmManager::DestroyFsm(const FsmBase* fsm) {
    if (!fsm) throw FrameworkException("FSM is invalid.");
    return !fsm->IsDestroyed() && DestroyFsm(fsm->OwnerType(), fsm->Name());
}

void FsmManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // A machine created during the walk gets its first update in the next one.
    GetAllFsms(&m_TempFsms);
    for (size_t i = 0; i < m_TempFsms.size(); ++i)
        if (!m_TempFsms[i]->IsDestroyed()) m_TempFsms[i]->Update(elapseSeconds, realElapseSeconds);
    m_TempFsms.clear();
    m_Destroyed.clear();
}

void FsmManager::Shutdown() {
    while (!m_Fsms.empty()) DestroyFsm(m_Fsms.begin()->first.Type, m_Fsms.begin()->first.Name);
}
