#include "game/framework/procedure/SampleScreen.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/resource/ResourceManager.h"
#include "game/framework/ui/launch/SplashScreen.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

namespace {

constexpr float forLong = 1e6f;

struct Choice {
    std::string name;
};

Ref<Scene> Load(std::string_view scene) { return World::Current().LoadScene(scene); }

}  // namespace

void SampleScreen::Choose(std::string name) { Single<Choice>()->name = std::move(name); }
const std::string& SampleScreen::Chosen() { return Single<Choice>()->name; }

Routine SampleScreen::Show() {
    const std::string& name = Chosen();
    bool ready = false;
    GameModule::Ads->AdsInit([] {});
    GameModule::SaveManager->Init([&] { ready = true; });
    co_await Until([&] { return ready; });
    Match3StagesDB::currentLevel = [] { return 60; };  // every feature is open
    GameModule::Resource->isInit = true;
    ProcedureLogin::SaveLoaded()();

    const bool isPanel = EnumFromName<UIType>(name).has_value();
    const Ref<Scene> scene = Load(isPanel || name == "Curtain" || name == "Tip" ? "Wrenchvale"
                                  : name == "NoNetwork"                         ? "SplashScene"
                                                                                : name);
    co_await Until([&] { return scene->IsDone(); });
    if (isPanel)
        GameModule::UI->OpenSample(name);
    else if (name == "Curtain")
        LoadingPanel::Instance()->PlaySwitchAnim(forLong);
    else if (name == "Tip")
        LoadingPanel::Instance()->PlayTutorialLoading(forLong);
    else if (name == "NoNetwork")
        SplashScreen::Instance()->OpenNoNetworkPopup();
    else if (scene->state != Scene::State::Loaded)
        Log::Error("There is no screen \"{}\".", name);
}
