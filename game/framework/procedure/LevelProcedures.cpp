#include "game/framework/procedure/LevelProcedures.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/core/KnownType.h"
#include "game/framework/procedure/IGarage.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

KNOWN_TYPE(ProcedureMatch)
KNOWN_TYPE(ProcedureSeasonBattle)
KNOWN_TYPE(ProcedureShowCar)
KNOWN_TYPE(ProcedureSettle)
KNOWN_TYPE(ProcedureWin)

namespace {

template <class Data> void RunCallback(ProcedureFsm& flow, const char* slot) {
    const Data* data = flow.GetData<Data>(slot);
    if (!data || !data->Callback) return;
    const auto callback = data->Callback;  // it may change the slot
    callback();
}

}  // namespace

void ProcedureMatch::OnEnter(ProcedureFsm& flow) { RunCallback<GameStartData>(flow, ProcedureData::GameStart); }

void ProcedureMatch::OnUpdate(ProcedureFsm& flow, float, float) {
    const auto* request = flow.GetData<ChangeSceneData>(ProcedureData::ChangeScene);
    if (request && request->From == SceneType::MatchGame &&
        (request->To == SceneType::MatchGame || request->To == SceneType::Main))
        flow.ChangeState<ProcedureChangeScene>();
    else if (flow.HasData(ProcedureData::Settle))
        flow.ChangeState<ProcedureSettle>();
}

void ProcedureSeasonBattle::OnUpdate(ProcedureFsm& flow, float, float) {
    const auto* request = flow.GetData<ChangeSceneData>(ProcedureData::ChangeScene);
    if (request && request->From == SceneType::SeasonBattle && request->To == SceneType::Main)
        flow.ChangeState<ProcedureChangeScene>();
}

void ProcedureShowCar::OnUpdate(ProcedureFsm& flow, float, float) {
    const bool* ended = flow.GetData<bool>(ProcedureData::IsShowCarEnd);
    if (!ended || !*ended || GameModule::UI->IsOpen(UIType::RewardPopup)) return;
    flow.SetData(ProcedureData::ChangeScene,
                 ChangeSceneData{SceneType::ShowCar, SceneType::Main, [] {
                                     World::Current().UnloadScene(World::Current().FindScene("ShowCar"));
                                     if (const auto garage = IGarage::Find()) {
                                         garage->ShowLights(true);
                                         garage->ShowCarScene();
                                     }
                                 }});
    flow.ChangeState<ProcedureChangeScene>();
}

void ProcedureShowCar::OnLeave(ProcedureFsm& flow, bool isShutdown) {
    if (!isShutdown) RunCallback<ShowCarData>(flow, ProcedureData::ShowCar);
    flow.RemoveData(ProcedureData::ShowCar);
    flow.RemoveData(ProcedureData::IsShowCarEnd);
}

void ProcedureSettle::OnEnter(ProcedureFsm& flow) { RunCallback<SettleData>(flow, ProcedureData::Settle); }
void ProcedureSettle::OnUpdate(ProcedureFsm& flow, float, float) {
    if (flow.HasData(ProcedureData::Win)) flow.ChangeState<ProcedureWin>();
}

void ProcedureWin::OnEnter(ProcedureFsm& flow) { RunCallback<WinData>(flow, ProcedureData::Win); }
void ProcedureWin::OnUpdate(ProcedureFsm& flow, float, float) {
    if (flow.HasData(ProcedureData::ChangeScene)) flow.ChangeState<ProcedureChangeScene>();
}
