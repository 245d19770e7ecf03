#include "game/progression/leaderboard/LeaderboardManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/render/Sprite.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/tables/Tables.h"
#include "game/shared/format/DateUtility.h"

using namespace engine;

REGISTER(LeaderboardManager)

namespace {
constexpr int rivals = 200, monday = 1;
constexpr const char* stored = "Rank";

const cfg::TbRank& rankTable() { return GameModule::DataTable->Table().TbRank; }
const cfg::TbRankReward& rankRewardTable() { return GameModule::DataTable->Table().TbRankReward; }
const cfg::TbName& nameTable() { return GameModule::DataTable->Table().TbName; }
}  // namespace

bool LeaderboardManager::IsUnlock() const {
    return isOpen || Match3StagesDB::instance()->passedStages() >= UnlockLevel;
}

RankModel& LeaderboardManager::Model() {
    auto& model = GameModelManager::GetGameModel().rankModel;
    if (!model) model = std::make_shared<RankModel>();
    return *model;
}

RankPlayerData& LeaderboardManager::Data() {
    if (!rankPlayerData) {
        rankPlayerData.emplace();
        const std::string json = Application::Current().storage->preferences.GetString(stored);
        if (!json.empty()) ReadRecord(*rankPlayerData, engine::Data::Parse(json), stored);
    }
    return *rankPlayerData;
}

void LeaderboardManager::SaveData() {
    Application::Current().storage->preferences.SetString(stored, WriteRecord(Data()).ToJson());
    GameModelManager::Save();
}

void LeaderboardManager::OnInit() {
    ProcedureLogin::SaveLoaded().Add(LoginStep::Leaderboard, this, &LeaderboardManager::LeaderboardInit);
}

void LeaderboardManager::LeaderboardInit() {
    isLoaded_ = true;
    rankPlayerData.reset();
    GameModule::Event->Subscribe(this, &LeaderboardManager::OnGetScore);
}

void LeaderboardManager::Shutdown() {
    if (isLoaded_) SaveData();
}

// --- weeks and days ---

/// While the clock is behind, the week simply lasts.
void LeaderboardManager::OnUpdate(float, float) {
    if (!isLoaded_ || !IsUnlock() || Clock::Today() <= Data().LastCheckTicks) return;
    if (Clock::Now() - Data().LastStartTicks < 7 * Clock::day) return UpdateRankData(Clock::Today());
    if (!Data().RankUnitList.empty() && !Model().isSettled) Settle();
    Init(monday);
}

void LeaderboardManager::Init(int referDay) {
    Data().LastStartTicks = Data().LastCheckTicks = DateUtility::GetMondayTicks(Clock::Today());
    Model().isSettled = false;
    InitData(referDay);
    UpdateRankData(Clock::Today());
}

int LeaderboardManager::DailyScore(int dayOfWeek) const {
    for (const cfg::RankData& row : rankTable().DataList())
        if (row.DayOfWeek == dayOfWeek) return Random::Effects().Range(row.Min, row.Max + 1);
    return Random::Effects().Range(0, 51);
}

void LeaderboardManager::UpdateRankData(int64_t until) {
    while (Data().LastCheckTicks < until) UpdateData(Date::DayOfWeek(Data().LastCheckTicks += Clock::day));
    SaveData();
}

void LeaderboardManager::UpdateData(int dayOfWeek) {
    for (RankUnit& unit : Data().RankUnitList)
        if (!unit.IsPlayer) unit.Score += DailyScore(dayOfWeek);
}

std::string LeaderboardManager::GetRandomName() {
    std::string name;
    for (int tries = 0; tries < 10; ++tries) {
        name = Random::Effects().Pick(nameTable().DataList()).Name;
        if (std::ranges::count(Data().RankUnitList, name, &RankUnit::Name) == 0) break;
    }
    return name;
}

void LeaderboardManager::InitData(int referDay) {
    RankPlayerData& data = Data();
    data.RankUnitList.clear();
    for (int i = 0; i < rivals; ++i) data.RankUnitList.push_back({GetRandomName(), DailyScore(referDay), false});
    data.RankUnitList.push_back({"Player", Model().score, true});
}

void LeaderboardManager::Settle() {
    UpdateRankData(Data().LastStartTicks + 6 * Clock::day);
    RankModel& model = Model();
    const int place = GetPlayerRank() + 1;
    if (place <= paidPlaces && GetRankRewardId(place) > 0) {
        model.haveReward = true;
        model.rewardId = GetRankRewardId(place);
    }
    model.isSettled = true;
    model.score = 0;
}

// --- places ---

void LeaderboardManager::OnGetScore(UserScoreEventArgs& e) {
    if (!IsUnlock()) return;
    Model().score += e.userScore;
    for (RankUnit& unit : Data().RankUnitList)
        if (unit.IsPlayer) unit.Score = Model().score;
    SaveData();
}

const std::vector<RankUnit>& LeaderboardManager::GetAllDatas() {
    auto& units = Data().RankUnitList;
    std::stable_sort(units.begin(), units.end(),
                     [](const RankUnit& a, const RankUnit& b) { return a.Score > b.Score; });
    return units;
}

int LeaderboardManager::GetPlayerRank() {
    const auto& units = GetAllDatas();
    const auto player = std::find_if(units.begin(), units.end(), [](const RankUnit& unit) { return unit.IsPlayer; });
    return player == units.end() ? -1 : int(player - units.begin());
}

int LeaderboardManager::GetShownRank(int index) {
    if (index < rivals) return index + 1;
    const auto& units = GetAllDatas();
    const float player = float(units[size_t(index)].Score), last = float(units[rivals - 1].Score);
    return rivals + 1 + (last > player ? std::max(0, int((1 - player / (last - player)) * rivals)) : 0);
}

int LeaderboardManager::GetRankRewardId(int rank) const {
    for (const cfg::RankReward& row : rankRewardTable().DataList())
        if (row.Rank == rank) return row.RewardId;
    return -1;
}

bool LeaderboardManager::TryGetRewardIcon(int rank, Ref<Sprite>& icon) const {
    const int rewardId = GetRankRewardId(rank);
    icon = rewardId < 1 ? nullptr : GameModule::RewardManager->GetRewardIconById(rewardId);
    return rewardId >= 1;
}

int LeaderboardManager::GetRewardId() const { return IsUnlock() && Model().haveReward ? Model().rewardId : -1; }

void LeaderboardManager::SettleReward() {
    RankModel& model = Model();
    if (!IsUnlock() || !std::exchange(model.haveReward, false)) return;
    std::vector<Reward> rewards;
    GameModule::RewardManager->TryGetRewards(model.rewardId, rewards);
    GameModule::RewardManager->SaveRewards(rewards);
    GameModelManager::Save();
    if (!rewards.empty()) GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
}
