#include "game/garage/AssembleCarScreen.h"

#include "engine/core/Log.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ABTestConfig.h"

using namespace engine;

REGISTER(AssembleCarScreen)

void AssembleCarScreen::StartGame() {
    if (Assets::FindFile("scenes/GameScene.layout").empty()) return Log::Warning("There is no level to play yet.");
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{SceneType::Main, SceneType::MatchGame, [] {
        World::Current().LoadScene("GameScene");
    }});
}

void AssembleCarScreen::ReturnFromGame() {
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{SceneType::MatchGame, SceneType::Main, {}});
}

void AssembleCarScreen::OpenSettings() {
    GameModule::UI->OpenPanel(ABTestConfig::AdsConfigV26 == 3 ? UIType::SettingsPrePanel : UIType::SettingsPanel);
}
