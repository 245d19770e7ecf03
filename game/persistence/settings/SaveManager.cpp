#include "game/persistence/settings/SaveManager.h"

#include "engine/Engine.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"

#include "game/framework/analytics/AttributionTrack.h"
#include "game/persistence/cloud/CloudAccounts.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/settings/DefaultSaveHelper.h"

using namespace engine;

REGISTER(SaveManager)

namespace {

constexpr float SyncIntervalSeconds = 30;
constexpr float kCloudWaitSeconds = 10;
constexpr float kLastUploadSeconds = 2;

/// No frame comes after this, perhaps ever: the upload is seen through now.
void UploadNow() {
    CloudAccounts::SaveAllUserdataToCloud();
    if (CloudSave* cloud = CloudSave::instance()) cloud->Finish(kLastUploadSeconds);
}
}  // namespace

void SaveManager::Awake() {
    FrameworkModule::Awake();
    m_SaveHelper = Get<ISaveHelper>();
    if (!m_SaveHelper) m_SaveHelper = Component::GetObject().Add<DefaultSaveHelper>();
}

ISaveHelper& SaveManager::Helper() const {
    // One that went with its scene still serves those who save as the game ends.
    if (!m_SaveHelper.Identity()) throw std::runtime_error("Setting helper is invalid.");
    return *m_SaveHelper;
}

SaveManager::Key SaveManager::Checked(Key settingName) {
    if (settingName.empty()) throw std::invalid_argument("Setting name is invalid.");
    return settingName;
}

void SaveManager::Init(std::function<void()> onComplete) {
    Load();
    if (!GetBool("CleanOldVersionData")) StartThisVersion();  // may forget who was signed in
    CloudSave::OnInit();
    Start(WaitForCloudSave(std::move(onComplete)));
}

/// The first start of this version. Records that can be read stay, whatever became of the settings beside them.
void SaveManager::StartThisVersion() {
    if (GetBool("init")) {                                                  // the player comes from an earlier version
        if (!QzPlayerSettings::Stored()) CloudSave::DeleteUserLocalData();  // what that left cannot be read
        SetBool("NeedCompensation", true);
    }
    RemoveSave("init");
    SetBool("CleanOldVersionData", true);
    Application::Current().services->appAnalytics->Send("First_loading");
    AttributionTrack::Track("FirstLoading");
    Application::Current().services->attribution->Send("ThirdPartySharing", {{"enabled", "1"},
                                                                             {"partner", "google_dma"},
                                                                             {"eea", "1"},
                                                                             {"ad_personalization", "1"},
                                                                             {"ad_user_data", "1"}});
}

Routine SaveManager::WaitForCloudSave(std::function<void()> onComplete) {
    // The copy has come, cannot be had, or has nothing new.
    const auto isOver = [this] {
        return loadCloudSaveDataCount > 5 || failedSyncCloudSave ||
               CloudSave::instance()->GetState() == CloudSave::State::Ready;
    };
    const bool isExpected = !GetString("GoogleToken").empty();  // what comes for others comes while they play
    for (float waited = 0; isExpected && waited < kCloudWaitSeconds && !isOver(); waited += Time::Delta())
        co_await NextFrame();
    onComplete();
}

void SaveManager::OnUpdate(float, float realElapseSeconds) {
    CloudSave::instance()->Update();
    CloudAccounts::OnUpdate();
    m_SyncTimer += realElapseSeconds;
    if (m_SyncTimer < SyncIntervalSeconds) return;
    m_SyncTimer = 0;
    CloudAccounts::SaveAllUserdataToCloud();
}

void SaveManager::OnApplicationPause(bool paused) {
    if (paused) UploadNow();
}

void SaveManager::OnApplicationQuit() {
    GameModelManager::Save();
    UploadNow();
}

void SaveManager::Shutdown() { CloudAccounts::SaveAllUserdataToCloud(); }
