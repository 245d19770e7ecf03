#include "game/progression/leaderboard/LeaderboardManager.h"

#include <algorithm>
#include <set>

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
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
constexpr int rivals = 200;
constexpr const char* stored = "Rank";
const cfg::Tables& Tables() { return GameModule::DataTable->Table(); }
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

void LeaderboardManager::OnInit() { GameModule::Event->Subscribe(this, &LeaderboardManager::OnGetScore); }

// --- weeks and days ---

void LeaderboardManager::OnUpdate(float, float) {
    if (!IsUnlock()) return;
    RankPlayerData& data = Data();
    const int64_t today = Clock::Today(), monday = DateUtility::GetMondayTicks(today);
    if (data.LastStartTicks == monday && data.LastCheckTicks == today) return;
    if (data.RankUnitList.empty()) {
        BeginWeek();
    } else if (data.LastStartTicks < monday) {
        EndWeek();
        BeginWeek();
    } else if (data.LastStartTicks > monday) {
        data.LastStartTicks = monday;  // the clock was set back
    }
    CountDays(today);
    data.LastCheckTicks = today;
    SaveData();
}

int LeaderboardManager::DailyScore(int64_t day) const {
    for (const cfg::RankData& row : Tables().TbRank.DataList())
        if (row.DayOfWeek == Date::DayOfWeek(day)) return Random::Effects().Range(row.Min, row.Max + 1);
    return Random::Effects().Range(0, 51);
}

void LeaderboardManager::CountDays(int64_t until) {
    RankPlayerData& data = Data();
    while (data.LastCheckTicks < until) {
        data.LastCheckTicks += Clock::day;
        for (RankUnit& unit : data.RankUnitList)
            if (!unit.IsPlayer) unit.Score += DailyScore(data.LastCheckTicks);
    }
}

void LeaderboardManager::BeginWeek() {
    RankPlayerData& data = Data();
    data.LastStartTicks = data.LastCheckTicks = DateUtility::GetMondayTicks(Clock::Today());
    data.RankUnitList.clear();
    std::set<std::string> taken;
    for (int i = 0; i < rivals; ++i) {
        std::string name;
        for (int tries = 0; tries < 10 && (name.empty() || taken.contains(name)); ++tries)
            name = Random::Effects().Pick(Tables().TbName.DataList()).Name;
        taken.insert(name);
        data.RankUnitList.push_back({name, DailyScore(data.LastStartTicks), false});
    }
    data.RankUnitList.push_back({"Player", Model().score, true});
}

void LeaderboardManager::EndWeek() {
    CountDays(Data().LastStartTicks + 6 * Clock::day);
    RankModel& model = Model();
    if (const int reward = GetRankRewardId(GetPlayerRank() + 1); reward > 0) {
        model.haveReward = true;
        model.rewardId = reward;
    }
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
    for (const cfg::RankReward& row : Tables().TbRankReward.DataList())
        if (row.Rank == rank) return row.RewardId;
    return -1;
}

void LeaderboardManager::SettleReward() {
    RankModel& model = Model();
    if (!IsUnlock() || !std::exchange(model.haveReward, false)) return;
    std::vector<Reward> rewards;
    GameModule::RewardManager->TryGetRewards(model.rewardId, rewards);
    GameModule::RewardManager->SaveRewards(rewards);
    GameModelManager::Save();
    if (!rewards.empty()) GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
}
