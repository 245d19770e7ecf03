#include "game/framework/procedure/LaunchProcedures.h"

#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/core/KnownType.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/resource/ResourceManager.h"
#include "game/framework/ui/common/ForceUpdatePopup.h"
#include "game/framework/ui/launch/SplashScreen.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/shared/format/DateText.h"

using namespace engine;

using Progress = SplashScreen::ProgressType;

KNOWN_TYPE(ProcedureLaunch)
KNOWN_TYPE(ProcedureLogin)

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
    if (preferences.GetString("FirstLoginTime").empty()) preferences.SetString("FirstLoginTime", DateText::Of(now));
    const std::optional<int64_t> first = DateText::Parse(preferences.GetString("FirstLoginTime"));
    if (!first || preferences.GetInt("IsTracedFirstLogin") != 0 || now / Clock::day <= *first / Clock::day) return;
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
    StoreAsked()([self = Ref<ProcedureLaunch>(this)] { self->isIAPComplete = true; });
    InternetCheck();
    Splash()->Loading();
}

Event<std::function<void()>>& ProcedureLaunch::StoreAsked() {
    static PerRun<Event<std::function<void()>>> asked;
    return *asked;
}

void ProcedureLaunch::InitResources() {
    GameModule::Resource->InitResources([this] {
        if (!GameModule::Resource->IsDataWhole())
            return Splash()->AskToRetry("DataMissing", [this] { InitResources(); });
        isResourceComplete = GameModule::Resource->isInit = true;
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
        Splash()->OpenNoNetworkPopup();
}

void ProcedureLaunch::OnUpdate(ProcedureFsm& flow, float, float) {
    if (isResourceComplete && isAdsComplete && isInternetCheckComplete && isCloudDataComplete)
        flow.ChangeState<ProcedureLogin>();
}

// --- login ---

LoginSteps& ProcedureLogin::SaveLoaded() { return *Single<LoginSteps>(); }

void ProcedureLogin::OnEnter(ProcedureFsm&) {
    Log::Info("Login.");
    CloudSave::instance()->HoldRestores();  // from here on the records are in use
    SaveLoaded()();
    operation1 = World::Current().LoadScene("Main");
    operation2 = World::Current().LoadScene("Wrenchvale");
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
    if (!operation1->IsDone() || !operation2->IsDone())
        return Splash()->SetProgress((operation1->progress + operation2->progress) / 2, Progress::Percent);
    if (const float filled = Splash()->Progress(); filled < 1)  // the curtain falls over a full bar
        return filled < 0.98f ? Splash()->SetProgress(0.25f, Progress::Percent)
                              : Splash()->SetProgress(1, Progress::Equal);
    if (flow.HasData(ProcedureData::ChangeScene))
        flow.ChangeState<ProcedureChangeScene>();
    else
        flow.SetData(ProcedureData::ChangeScene,
                     ChangeSceneData{SceneType::Loading, SceneType::Main, [] { Splash()->Hide(); }});
}

void ProcedureLogin::OnLeave(ProcedureFsm&, bool isShutdown) {
    if (!isShutdown) World::Current().UnloadScene(World::Current().FindScene("SplashScene"));
}
