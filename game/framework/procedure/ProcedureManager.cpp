#include "game/framework/procedure/ProcedureManager.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/procedure/LevelProcedures.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/procedure/SampleScreen.h"

using namespace engine;

REGISTER(ProcedureManager)

namespace {

struct Maker {
    const char* name;
    std::type_index type;
    std::unique_ptr<ProcedureBase> (*make)();
};
template <class T> Maker Make(const char* name) {
    return {name, typeid(T), []() -> std::unique_ptr<ProcedureBase> { return std::make_unique<T>(); }};
}

#define PROCEDURE(Class) Make<Class>(#Class)
const Maker makers[] = {PROCEDURE(ProcedureLaunch),    PROCEDURE(ProcedureLogin),  PROCEDURE(ProcedureChangeScene),
                        PROCEDURE(ProcedureMain),      PROCEDURE(ProcedureMatch),  PROCEDURE(ProcedureSeasonBattle),
                        PROCEDURE(ProcedureShowCar),   PROCEDURE(ProcedureSettle), PROCEDURE(ProcedureWin),
                        PROCEDURE(ProcedureAnimQueue), PROCEDURE(ProcedurePopup)};

const Maker* FindMaker(const std::string& name) {
    for (const Maker& maker : makers)
        if (name == maker.name) return &maker;
    Log::Error("There is no procedure \"{}\".", name);
    return nullptr;
}

}  // namespace

ProcedureFsm& ProcedureManager::Flow() {
    ProcedureFsm* flow = GameModule::Fsm ? GameModule::Fsm->GetFsm<ProcedureManager>() : nullptr;
    if (!flow) throw FrameworkException("You must initialize procedure first.");
    return *flow;
}

void ProcedureManager::OnInit() {
    ProcedureFsm::States procedures;
    for (const std::string& name : m_AvailableProcedureTypeNames) {
        const Maker* maker = FindMaker(name);
        if (!maker) return;
        procedures.push_back(maker->make());
    }
    const Maker* entrance = FindMaker(m_EntranceProcedureTypeName);
    if (!entrance) return;
    if (!GameModule::Fsm) throw FrameworkException("FSM manager is invalid.");
    GameModule::Fsm->CreateFsm("", *this, std::move(procedures));

    Start([this, entrance]() -> Routine {
        co_await NextFrame();  // all modules are ready by then
        if (!SampleScreen::Chosen().empty()) {
            co_await SampleScreen::Show();
            co_return;
        }
        if (!firstScene.empty()) {
            const Ref<Scene> scene = World::Current().LoadScene(firstScene);
            co_await Until([&] { return scene->IsDone(); });
        }
        Flow().Start(entrance->type);
    });
}

void ProcedureManager::Shutdown() {
    if (GameModule::Fsm) GameModule::Fsm->DestroyFsm<ProcedureManager>();
}
