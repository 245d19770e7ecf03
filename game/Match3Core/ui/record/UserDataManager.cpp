#include "game/Match3Core/ui/record/UserDataManager.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"
#include "game/framework/log/LogManager.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/LanguageConfig.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/MessageDispatcher.h"
#include "game/Match3Core/ui/record/FileIOHelper.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

using engine::Clock;
using engine::Single;

namespace {

constexpr std::string_view UserDataFile = "GameData.dat";
constexpr int mostInBank = 12'000;

const PlayerRecordConfig& Config() { return *ConfigAsset<PlayerRecordConfig>("PlayerRecord"); }

/// "1.2.3" counts as 123.
int VersionNumber(std::string version) {
    std::erase(version, '.');
    return std::atoi(version.c_str());
}

const CloudRecord inTheCloud(CloudSave::userPath, []() -> ICloudSave* { return UserDataManager::Instance(); });

}  // namespace

// --- the file ---

UserDataManager* UserDataManager::Instance() { return Single<UserDataManager>(); }

int64_t UserDataManager::Now() { return Clock::Now() / Clock::second; }

void UserDataManager::InitDesEncrypt() { FileIOHelper::Instance().InitDesEnc(Config().DesKey); }

void UserDataManager::Load() {
    loaded_ = true;
    InitDesEncrypt();
    const std::string folder = engine::Application::Current().storage->files.Folder().string();
    LogManager::Debug(LogTags::IO, "User data file path: {0}/{1}", folder, UserDataFile);
    LogManager::Debug(LogTags::IO, "User version data file path: {0}/VersionData.dat", folder);
    if (auto record = FileIOHelper::Instance().ReadFile(UserDataFile)) {
        LogManager::Debug("DataStorage", "User Data Exists");
        userData = std::move(*record);
        Complete();
    } else {
        LogManager::Debug("DataStorage", "User Data Not Exists");
        Init();
    }
    userData.LastLoginTime = Clock::ToUnix(Clock::UtcNow());
    Save();
}

void UserDataManager::Init() {
    userData = {};
    copied_ = {};
    userData.language = int(LanguageConfig::DeviceLanguage());
    userData.currentVersion = VersionNumber(Config().appVersion);
    userData.nowVersion = Config().appVersion;
    userData.FirstDownloadTime = userData.LastLoginTime = Now();
}

/// For a record that comes from elsewhere.
void UserDataManager::Complete() {
    copied_ = {};
    UpdateAskLifeData();
    NewAddUserData();
    OldVersionDataAdaption();
    if (userData.tutorialProgress >= 3 && userData.tutorialProgress <= 5) userData.tutorialProgress = 3;
}

void UserDataManager::UpdateAskLifeData() {
    DebugUtils::Log(DebugType::NetWork, "UpdateAskLifeData!");
    const engine::Date today = engine::Date::Of(Clock::Now());
    if (today.day == userData.SaveDate && today.month == userData.SaveMonth && today.year == userData.SaveYear) return;
    DebugUtils::Log(DebugType::NetWork, "ask life overTime!");
    MessageDispatcher::SendMessage(MessageDispatcherType::RefreshAskCD);
}

/// What records of earlier versions lack, and what may not stand in any.
void UserDataManager::NewAddUserData() {
    UserData& data = userData;
    data.level = std::max(data.level, 1);
    data.boosterPurchaseData.resize(12);
    data.boosterTutorialShow.resize(3);
    data.DayPassLevelSend.resize(9);
    data.BankNum = std::clamp(data.BankNum, 0, mostInBank);
    if (data.FirstDownloadTime == 0) data.FirstDownloadTime = -1;
    if (data.nowVersion.empty()) data.nowVersion = Config().appVersion;
}

void UserDataManager::OldVersionDataAdaption() {
    if (userData.nowVersion != Config().appVersion)
        userData.lastVersion = std::exchange(userData.nowVersion, Config().appVersion);
}

void UserDataManager::Save() {
    GetService();
    DebugUtils::Log(DebugType::NetWork, "Saving Data...");
    const engine::Date today = engine::Date::Of(Clock::Now());
    userData.SaveDate = today.day;
    userData.SaveMonth = today.month;
    userData.SaveYear = today.year;
    FileIOHelper::Instance().SaveFile(UserDataFile, userData);
}

// --- the record ---

UserData& UserDataManager::GetService() {
    if (!loaded_) Load();
    Mirror();
    return userData;
}

void UserDataManager::Mirror() {
    PlayerInventory& owned = *PlayerInventory::instance();
    const QzPlayerSettings& player = *QzPlayerSettings::instance();
    const auto count = [&](auto type) { return int32_t(owned.OwnedCount(type)); };
    const int64_t coins = player.walletManager.CurrencyCount(CurrencyType::coins);
    if (std::exchange(copied_.coins, coins) != coins) userData.coin = int32_t(coins);
    MirrorLives();
    userData.bombNumber = count(BoosterType::BombBooster);
    userData.rainBowBallNumber = count(BoosterType::DiscoBooster);
    userData.randomRocketNumber = count(BoosterType::VerticalRocketBooster);
    userData.malletNumber = count(PowerupType::Hammer);
    userData.rowRocketNumber = count(PowerupType::Serrated);
    userData.colRocketNumber = count(PowerupType::Spring);
    userData.shuffleNumber = count(PowerupType::Dice);
    userData.soundEnabled = !player.isSoundFXOff();
    userData.musicEnabled = !player.isMusicOff();
}

void UserDataManager::MirrorLives() {
    EnergyManager& lives = *EnergyManager::instance();
    if (const int count = lives.ownedPlayCoins(); std::exchange(copied_.lives, count) != count) {
        userData.life = count;
        userData.lifeConsumeTime =
            lives.isFullLives() ? -1
                                : Now() + int64_t(std::ceil(lives.secToNextCoin())) - GeneralConfig::LifeRecoverTime;
    }

    const int64_t left =
        lives.isUnlimitedInfiniteEnergy() ? INT32_MAX : lives.limitedEnergyTimespanLeft() / Clock::second;
    const int64_t until = left <= 0 ? 0 : left == INT32_MAX ? left : Now() + left;
    if (copied_.freeUntil >= 0 && std::abs(until - copied_.freeUntil) <= 1) return;  // the same, rounded another way
    copied_.freeUntil = until;
    userData.unlimitedLife = left > 0;
    userData.unlimitedLifeTM = left > 0 ? left : -1;
    userData.unlimitedLifeStartTM = left > 0 ? Now() : -1;
}

void UserDataManager::UpdateUserData(UserData data) {
    loaded_ = true;
    InitDesEncrypt();
    userData = std::move(data);
    Complete();
}

int UserDataManager::GetProgress() {
    const TestConfig& test = *Single<TestConfig>();
    return test.active ? test.startLevel : GetLevel();
}

void UserDataManager::IncreaseLevel() {
    const TestConfig& test = *Single<TestConfig>();
    if (!test.active || test.levelPlus) ++GetService().level;
    Save();
    CloudSave::instance()->ProgressMade();
}

void UserDataManager::SetBankNum(int value) { GetService().BankNum = std::clamp(value, 0, mostInBank); }

void UserDataManager::IncressScrollNum(int number) {
    GetService().scrollNum += number;
    Save();
}
void UserDataManager::DecreaseScrollNum(int number) {
    if (GetScrollNum() >= number) userData.scrollNum -= number;
    Save();
}
void UserDataManager::SetStage(int number) {
    GetService().stage = number;
    Save();
}
void UserDataManager::SetFinishTaskString(std::string text) {
    GetService().finishTaskString = std::move(text);
    Save();
}
void UserDataManager::SetCurrDoTaskString(std::string text) {
    GetService().currDoTaskString = std::move(text);
    Save();
}

bool UserDataManager::GetIsComboing() const {
    const WinStreak* streak = Single<GlobalVariables>()->winStreak;
    return streak && streak->IsUnlocked() && streak->HasReward();
}
void UserDataManager::SetIsComboing(bool value) {
    GetService().isComboing = value;
    if (WinStreak* streak = Single<GlobalVariables>()->winStreak; streak && !value) streak->Reset();
}

void UserDataManager::SetSoundEnabled(bool on) { QzPlayerSettings::instance()->SetSoundFXOff(!on); }
void UserDataManager::SetMusicEnabled(bool on) { QzPlayerSettings::instance()->SetMusicOff(!on); }

namespace {
constexpr int mostCoins = 4'999'999, mostScrolls = 999;
}

void UserDataManager::NoteFewCoins() {
    UserData& data = GetService();
    if (data.coin >= GeneralConfig::SendNoLifeLevelDataCoinNumber || data.NoGoldLevelSend ||
        data.scrollNum > mostScrolls)
        return;
    data.NoGoldLevelSend = true;
    Save();
}
void UserDataManager::NoteNoLife() {
    UserData& data = GetService();
    if (data.life > 0 || data.NoLifeLevelSend || data.coin > mostCoins || data.scrollNum > mostScrolls) return;
    data.NoLifeLevelSend = true;
    Save();
}

void UserDataManager::NoteLifeLost() {
    if (GetService().life >= GeneralConfig::LifeTotal - 1) userData.lifeConsumeTime = Now();
}

// --- the cloud ---

std::optional<std::string> UserDataManager::GetModelToSave() {
    LogManager::Debug("CloudSave", "Serializing UserData for cloud save");
    std::string bytes = engine::WriteRecord(GetService()).ToJson();
    LogManager::Debug("CloudSave", "UserData serialized successfully, size: {0} bytes", bytes.size());
    return bytes;
}

bool UserDataManager::LoadModelFromCloud(std::string_view bytes) {
    if (bytes.empty()) {
        LogManager::Warning("CloudSave", "Received empty or null data from cloud");
        return false;
    }
    LogManager::Debug("CloudSave", "Loading UserData from cloud, size: {0} bytes", bytes.size());
    std::string problem;
    const engine::Data data = engine::Data::Parse(bytes, &problem);
    if (problem.empty() && data.IsNull()) {
        LogManager::Warning("CloudSave", "Deserialized UserData is null");
        return false;
    }
    UserData record;
    if (!data.IsMap() || !problem.empty() || engine::ReadRecord(record, data, "userdata.dat")) {
        LogManager::Error("CloudSave", "Failed to load UserData from cloud: {0}", problem);
        return false;
    }
    UpdateUserData(std::move(record));
    userData.LastLoginTime = Now();
    Save();
    LogManager::Debug("CloudSave", "UserData loaded from cloud successfully");
    return true;
}

}  // namespace Match3Core
