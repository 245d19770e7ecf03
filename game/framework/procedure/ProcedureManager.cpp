#include "game/framework/procedure/ProcedureManager.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/core/KnownType.h"
#include "game/framework/core/Utility.h"
#include "game/framework/procedure/SampleScreen.h"

using namespace engine;

REGISTER(ProcedureManager)

ProcedureFsm& ProcedureManager::Flow() {
    ProcedureFsm* flow = GameModule::Fsm ? GameModule::Fsm->GetFsm<ProcedureManager>() : nullptr;
    if (!flow) throw FrameworkException("You must initialize procedure first.");
    return *flow;
}

void ProcedureManager::OnInit() {
    ProcedureFsm::States procedures;
    for (const std::string& name : m_AvailableProcedureTypeNames) {
        const KnownType* type = Utility::Assembly::GetType(name);
        if (!type || !type->makeManaged) return Log::Error("There is no procedure \"{}\".", name);
        procedures.push_back(type->makeManaged().As<ProcedureBase>());
        if (!procedures.back()) throw std::bad_cast();
        if (name == m_EntranceProcedureTypeName) m_EntranceProcedure = procedures.back();
    }
    if (!m_EntranceProcedure) return Log::Error("There is no procedure \"{}\".", m_EntranceProcedureTypeName);
    if (!GameModule::Fsm) throw FrameworkException("FSM manager is invalid.");
    GameModule::Fsm->CreateFsm(*this, procedures);
    Start(Enter());
}

Routine ProcedureManager::Enter() {
    co_await NextFrame();  // all modules are ready by then
    if (!SampleScreen::Chosen().empty()) {
        co_await SampleScreen::Show();
        co_return;
    }
    if (!firstScene.empty()) {
        const Ref<Scene> scene = World::Current().LoadScene(firstScene);
        co_await Until([&] { return scene->IsDone(); });
    }
    StartProcedure(typeid(*m_EntranceProcedure));
}

void ProcedureManager::Shutdown() {
    if (GameModule::Fsm) GameModule::Fsm->DestroyFsm<ProcedureManager>();
    m_EntranceProcedure = nullptr;
}
