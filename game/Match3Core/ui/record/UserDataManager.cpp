#include "game/Match3Core/ui/record/UserDataManager.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/storage/Cipher.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/ui/record/ObjectGraph.h"
#include "game/Match3Core/ui/ScreenMessages.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/filestore/QzFileIO.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

using engine::Clock;
using engine::Log;
using engine::Single;

namespace {

constexpr std::string_view file = "GameData.dat";
constexpr int mostInBank = 12'000;

const PlayerRecordConfig& Config() { return *ConfigAsset<PlayerRecordConfig>("PlayerRecord"); }
int64_t Seconds() { return Clock::Now() / Clock::second; }

/// "1.2.3" counts as 123.
int VersionNumber(std::string version) {
    std::erase(version, '.');
    return std::atoi(version.c_str());
}

const CloudRecord inTheCloud("userdata.dat", []() -> ICloudSave* { return UserDataManager::Instance(); });

}  // namespace

// --- the file ---

DesEncryption::DesEncryption(std::string_view passPhrase)
    : key_(passPhrase.substr(0, 24)), iv_(passPhrase.substr(0, 8)) {
    key_.resize(24, '0');
    iv_.resize(8, '0');
}
std::string DesEncryption::Encrypt(std::string_view bytes) const {
    return engine::tripledes::Encrypt(bytes, key_, iv_);
}
std::optional<std::string> DesEncryption::Decrypt(std::string_view bytes) const {
    return engine::tripledes::Decrypt(bytes, key_, iv_);
}

UserDataManager* UserDataManager::Instance() { return Single<UserDataManager>(); }

/// The first good copy wins; bad ones are set aside, and a player without any begins anew.
void UserDataManager::Load() {
    loaded_ = true;
    const DesEncryption cipher(Config().passPhrase);
    const auto read = [&](std::string_view bytes) {
        const auto graph = cipher.Decrypt(bytes);
        auto record = graph ? ObjectGraph::Read(*graph) : std::nullopt;
        if (record) userData = std::move(*record);
        return bool(record);
    };
    if (QzFileIO::instance()->Read(file, read))
        Complete();
    else
        Init();
    userData.LastLoginTime = Clock::ToUnix(Clock::UtcNow());
    Save();
}

void UserDataManager::Init() {
    userData = {};
    userData.currentVersion = VersionNumber(Config().appVersion);
    userData.nowVersion = Config().appVersion;
    userData.FirstDownloadTime = Seconds();
}

/// What records of earlier versions lack, and what may not stand in any.
void UserDataManager::Complete() {
    UserData& data = userData;
    const engine::Date today = engine::Date::Of(Clock::Now());
    if (today.day != data.SaveDate || today.month != data.SaveMonth || today.year != data.SaveYear)
        Single<ScreenMessages>()->RefreshAskCD();
    data.level = std::max(data.level, 1);
    data.boosterPurchaseData.resize(12);
    data.boosterTutorialShow.resize(3);
    data.DayPassLevelSend.resize(9);
    data.BankNum = std::clamp(data.BankNum, 0, mostInBank);
    if (data.FirstDownloadTime == 0) data.FirstDownloadTime = -1;
    if (data.tutorialProgress >= 3 && data.tutorialProgress <= 5) data.tutorialProgress = 3;
    if (data.nowVersion.empty()) data.nowVersion = Config().appVersion;
    if (data.nowVersion != Config().appVersion) data.lastVersion = std::exchange(data.nowVersion, Config().appVersion);
}

void UserDataManager::Save() {
    if (!loaded_) Load();
    Mirror();
    const engine::Date today = engine::Date::Of(Clock::Now());
    userData.SaveDate = today.day;
    userData.SaveMonth = today.month;
    userData.SaveYear = today.year;
    QzFileIO::instance()->Write(file, DesEncryption(Config().passPhrase).Encrypt(ObjectGraph::Write(userData)));
}

// --- the record ---

UserData& UserDataManager::GetService() {
    if (!loaded_) Load();
    Mirror();
    return userData;
}

void UserDataManager::Mirror() {
    const PlayerInventory& owned = *PlayerInventory::instance();
    const QzPlayerSettings& player = *QzPlayerSettings::instance();
    const auto count = [&](auto type) { return int32_t(owned.OwnedCount(type)); };
    userData.coin = int32_t(player.walletManager.CurrencyCount(CurrencyType::coins));
    userData.life = EnergyManager::instance()->ownedPlayCoins();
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

void UserDataManager::UpdateUserData(UserData data) {
    loaded_ = true;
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

// --- the cloud ---

std::optional<std::string> UserDataManager::GetModelToSave() { return engine::WriteRecord(GetService()).ToJson(); }

bool UserDataManager::LoadModelFromCloud(std::string_view bytes) {
    std::string problem;
    const engine::Data data = engine::Data::Parse(bytes, &problem);
    UserData record;
    if (!data.IsMap() || !problem.empty() || engine::ReadRecord(record, data, "userdata.dat")) {
        Log::Warning("The cloud's copy of the player's record cannot be read. {}", problem);
        return false;
    }
    UpdateUserData(std::move(record));
    userData.LastLoginTime = Clock::ToUnix(Clock::UtcNow());
    Save();
    return true;
}

}  // namespace Match3Core
