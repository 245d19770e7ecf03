#include "game/persistence/settings/SaveManager.h"

#include "engine/Engine.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/persistence/cloud/CloudAccounts.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

REGISTER(SaveManager)

namespace {

constexpr float SyncIntervalSeconds = 30;
constexpr float kCloudWaitSeconds = 10;
constexpr float kLastUploadSeconds = 2;

Preferences& Stored() { return Application::Current().storage->preferences; }

std::string_view Checked(std::string_view settingName) {
    if (settingName.empty()) throw std::invalid_argument("Setting name is invalid.");
    return settingName;
}

}  // namespace

bool SaveManager::HasSave(std::string_view settingName) const { return Stored().Has(Checked(settingName)); }

bool SaveManager::RemoveSave(std::string_view settingName) {
    const bool known = HasSave(settingName);
    Stored().Remove(settingName);
    return known;
}

void SaveManager::RemoveAllSettings() { Stored().Clear(); }

bool SaveManager::GetBool(std::string_view settingName, bool defaultValue) const {
    return Stored().GetInt(Checked(settingName), defaultValue) != 0;
}
void SaveManager::SetBool(std::string_view settingName, bool value) { Stored().SetInt(Checked(settingName), value); }

int SaveManager::GetInt(std::string_view settingName, int defaultValue) const {
    return Stored().GetInt(settingName, defaultValue);
}
void SaveManager::SetInt(std::string_view settingName, int value) { Stored().SetInt(settingName, value); }

float SaveManager::GetFloat(std::string_view settingName, float defaultValue) const {
    return Stored().GetFloat(settingName, defaultValue);
}
void SaveManager::SetFloat(std::string_view settingName, float value) { Stored().SetFloat(settingName, value); }

std::string SaveManager::GetString(std::string_view settingName, std::string_view defaultValue) const {
    return Stored().GetString(settingName, defaultValue);
}
void SaveManager::SetString(std::string_view settingName, std::string_view value) {
    Stored().SetString(settingName, value);
}

bool SaveManager::Save() { return Application::Current().storage->Flush(); }

void SaveManager::Init(std::function<void()> onComplete) {
    CloudAccounts::OnInit();
    if (!GetBool("CleanOldVersionData")) StartThisVersion();
    Start(WaitForCloudSave(std::move(onComplete)));
}

/// The first start of this version. Records that can be read stay, whatever became of the settings beside them.
void SaveManager::StartThisVersion() {
    if (GetBool("init")) SetBool("NeedCompensation", true);  // the player comes from an earlier version
    RemoveSave("init");
    SetBool("CleanOldVersionData", true);
    Application::Current().services->appAnalytics->Send("First_loading");
    AttributionTrack::Track("FirstLoading");
    Application::Current().services->attribution->Send(
        "ThirdPartySharing",
        {{"partner", "google_dma"}, {"eea", "1"}, {"ad_personalization", "1"}, {"ad_user_data", "1"}});
}

Routine SaveManager::WaitForCloudSave(std::function<void()> onComplete) {
    const auto isOver = [] {
        const CloudSave::State state = CloudSave::instance()->GetState();
        return !CloudAccounts::IsSigningIn() && state != CloudSave::State::Comparing;
    };
    for (float waited = 0; waited < kCloudWaitSeconds && !isOver(); waited += Time::RealDelta()) co_await NextFrame();
    onComplete();
}

void SaveManager::OnUpdate(float, float realElapseSeconds) {
    CloudSave::instance()->Update();
    m_SyncTimer += realElapseSeconds;
    if (m_SyncTimer < SyncIntervalSeconds) return;
    m_SyncTimer = 0;
    CloudSave::instance()->SaveAllUserdata();
}

void SaveManager::OnApplicationPause(bool paused) {
    if (paused) CloudSave::instance()->SaveAllUserdata();
}

void SaveManager::OnApplicationQuit() {
    GameModelManager::Save();
    if (CloudSave* cloud = CloudSave::instance()) cloud->Finish(kLastUploadSeconds);
}
