#include "game/framework/procedure/LaunchProcedures.h"

#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/resource/ResourceManager.h"
#include "game/framework/ui/common/ForceUpdatePopup.h"
#include "game/framework/ui/launch/SplashScreen.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/settings/SaveManager.h"

using namespace engine;

using Progress = SplashScreen::ProgressType;

namespace {

Ref<SplashScreen> Splash() { return SplashScreen::Instance(); }

/// What a player starts with. It comes after the clean-up of a first run, which would take it away again.
void WriteFirstSettings() {
    if (GameModule::SaveManager->GetBool("InitSetting")) return;
    GameModule::SaveManager->SetBool("InitSetting", true);
    GameModule::SaveManager->SetBool("Vibration", true);  // switched off
}

/// Reports that a player came back on a later day than the first.
void TrackFirstLogin() {
    Preferences& preferences = Application::Current().storage->preferences;
    const int64_t now = Clock::Now();
    const std::string stored = preferences.GetString("FirstLoginTime");
    if (stored.empty()) preferences.SetString("FirstLoginTime", std::to_string(now));
    const int64_t first = stored.empty() ? now : std::strtoll(stored.c_str(), nullptr, 10);
    if (first == 0 || preferences.GetInt("IsTracedFirstLogin") != 0 || now / Clock::day <= first / Clock::day) return;
    AttributionTrack::Track("LoginOnLaterDay");
    preferences.SetInt("IsTracedFirstLogin", 1);
}

}  // namespace

// --- launch ---

void ProcedureLaunch::OnEnter(ProcedureFsm&) {
    Log::Info("Launch.");
    InitResources();
    GameModule::Ads->AdsInit([this] {
        isAdsComplete = true;
        Splash()->SetProgress(0.6f, Progress::Equal);
    });
    InternetCheck();
    Splash()->Loading();
}

void ProcedureLaunch::InitResources() {
    GameModule::Resource->InitResources([this](bool ready) {
        if (!ready) return Splash()->AskToRetry("DataMissing", [this] { InitResources(); });
        isResourceComplete = true;
        Splash()->SetProgress(0.2f, Progress::Add);
        GameModule::SaveManager->Init([this] {
            WriteFirstSettings();
            isCloudDataComplete = true;
        });
    });
}

void ProcedureLaunch::InternetCheck() {
    if (Application::Current().services->device->Reachability() != Network::None || ABTestConfig::CanNoNetworkPlay)
        isInternetCheckComplete = true;
    else
        Splash()->AskToRetry("NoNetworkText", InternetCheck);
}

void ProcedureLaunch::OnUpdate(ProcedureFsm& flow, float, float) {
    if (isResourceComplete && isAdsComplete && isInternetCheckComplete && isCloudDataComplete)
        flow.ChangeState<ProcedureLogin>();
}

// --- login ---

Event<>& ProcedureLogin::SaveLoaded() {
    struct Holder {
        Event<> event;
    };
    return Single<Holder>()->event;
}

void ProcedureLogin::OnEnter(ProcedureFsm&) {
    Log::Info("Login.");
    GameModule::Localization->LocalizationInit();
    SaveLoaded()();
    mainScene = World::Current().LoadScene("Main");
    garageScene = World::Current().LoadScene("Wrenchvale");
    TrackFirstLogin();
}

/// A newer version is asked for: the player may go on after closing the question, if it can be closed.
bool ProcedureLogin::IsHeldByUpdate() {
    const int type = RemoteConfig::ForceUpdateType;
    if (type <= 0 || isCloseForceUpdate) return false;
    if (!std::exchange(isShowForceUpdate, true))
        GameModule::UI->OpenPanel(UIType::ForceUpdatePopup,
                                  ForceUpdatePopup::InitParams{type > 1, [this] { isCloseForceUpdate = true; }});
    return true;
}

void ProcedureLogin::OnUpdate(ProcedureFsm& flow, float, float) {
    if (IsHeldByUpdate()) return;
    if (!mainScene->IsDone() || !garageScene->IsDone())
        return Splash()->SetProgress((mainScene->progress + garageScene->progress) / 2, Progress::Percent);
    if (flow.HasData(ProcedureData::ChangeScene))
        flow.ChangeState<ProcedureChangeScene>();
    else
        flow.SetData(ProcedureData::ChangeScene,
                     ChangeSceneData{SceneType::Loading, SceneType::Main, [] { Splash()->Hide(); }});
}

void ProcedureLogin::OnLeave(ProcedureFsm&, bool isShutdown) {
    if (!isShutdown) World::Current().UnloadScene(World::Current().FindScene("SplashScene"));
}
