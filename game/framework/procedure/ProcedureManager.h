#pragma once
#include "game/framework/fsm/FsmManager.h"
#include "game/framework/procedure/ProcedureData.h"

class ProcedureManager;

/// One stage of the game's flow, from launch to the garage, to a level and back.
using ProcedureBase = FsmState<ProcedureManager>;
using ProcedureFsm = Fsm<ProcedureManager>;

/// Makes the procedures that the boot scene lists, and starts the first one when the scene that they begin in is there.
class ProcedureManager : public FrameworkModule {
    FIELDS(ProcedureManager, engine::Component, m_AvailableProcedureTypeNames, m_EntranceProcedureTypeName, firstScene)

    std::vector<std::string> m_AvailableProcedureTypeNames;
    std::string m_EntranceProcedureTypeName;
    std::string firstScene;  // may be empty

    /// The flow. `ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{...})` asks it for a
    /// scene.
    static ProcedureFsm& Flow();

    ProcedureBase* CurrentProcedure() const { return Flow().CurrentState(); }
    float CurrentProcedureTime() const { return Flow().CurrentStateTime(); }

    int Priority() const override { return -2; }
    void OnInit() override;
    void Shutdown() override;
};
