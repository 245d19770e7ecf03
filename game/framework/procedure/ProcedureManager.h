#pragma once

#include "game/framework/fsm/FsmManager.h"
#include "game/framework/procedure/ProcedureData.h"

class ProcedureManager;

/// One stage of the game's flow, from launch to the garage, to a level and back.
using ProcedureBase = FsmState<ProcedureManager>;
using ProcedureFsm = Fsm<ProcedureManager>;

/// The boot scene names procedures with this namespace; code needs not.
namespace Framework::Runtime::Procedure {}
using namespace Framework::Runtime::Procedure;

/// Makes the procedures that the boot scene lists, and starts the first one when the scene that they begin in is there.
class ProcedureManager : public FrameworkModule {
    FIELDS(ProcedureManager, engine::Component, m_AvailableProcedureTypeNames, m_EntranceProcedureTypeName, firstScene)

    std::vector<std::string> m_AvailableProcedureTypeNames;
    std::string m_EntranceProcedureTypeName;
    std::string firstScene;  // may be empty

    /// The flow. `ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{...})` asks it for a
    /// scene.
    static ProcedureFsm& Flow();

    void StartProcedure(std::type_index type) { Flow().Start(type); }

    int Priority() const override { return -2; }
    void OnInit() override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    /// `Flow` itself is asked and told.
    ProcedureBase* CurrentProcedure() const { return Flow().CurrentState(); }
    float CurrentProcedureTime() const { return Flow().CurrentStateTime(); }
    bool HasProcedure(std::type_index type) const { return Flow().HasState(type); }
    ProcedureBase* GetProcedure(std::type_index type) const { return Flow().GetState(type); }
    template <class T> void StartProcedure() { StartProcedure(typeid(T)); }
    template <class T> bool HasProcedure() const { return HasProcedure(typeid(T)); }
    template <class T> T* GetProcedure() const { return Flow().GetState<T>(); }

private:
    engine::Routine Enter();

    engine::Ref<ProcedureBase> m_EntranceProcedure;
};
