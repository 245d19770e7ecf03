#include "game/events/monopoly/MonopolyManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarsDB.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"

using engine::Clock;
using engine::Random;

REGISTER(MonopolyManager)

namespace {
constexpr int kFirstSpins = 3;
constexpr int64_t kOpen = 3 * Clock::day, kWeek = 7 * Clock::day;
}  // namespace

void MonopolyManager::Awake() { GameModule::Event->Subscribe(this, &MonopolyManager::OnGameSuccess); }

MonopolyModel& MonopolyManager::Model() {
    auto& model = GameModelManager::GetGameModel().monopolyModel;
    if (!model || !model->curMapId) {
        model = std::make_shared<MonopolyModel>();
        model->curMapId = 1;
        model->curSpinCount = kFirstSpins;
    }
    return *model;
}

const MonopolyMapData::MapData& MonopolyManager::map() {
    const auto& maps = ConfigAsset<MonopolyMapData>("MonopolyMapData")->mapDataList;
    return maps.at(std::clamp(Model().curMapId - 1, 0, int(maps.size()) - 1));
}

MonopolyModel::MonopolyMapModel& MonopolyManager::Visits() {
    auto& visits = Model().mapModelDic[Model().curMapId];
    visits.gridLevelList.resize(map().mapGridList.size());
    return visits;
}

void MonopolyManager::CheckUnlock() {
    const int64_t opened = Model().unlockTime;
    const auto cars = CarsDB::instance();
    if (!cars || !cars->carsList.front().isPassed() || (opened && Clock::Now() - opened < kWeek)) return;
    Model().unlockTime = Clock::Now();
    GameModelManager::Save();
}

bool MonopolyManager::IsUnlock() { return Model().unlockTime && Clock::Now() - Model().unlockTime < kOpen; }
int MonopolyManager::TotalStep() { return Model().curStep; }
int MonopolyManager::SpinCount() { return Model().curSpinCount; }

void MonopolyManager::AddSpinCount(int count) {
    Model().curSpinCount += count;
    GameModelManager::Save();
}

void MonopolyManager::OnGameSuccess(Match3GameSuccessEvent&) {
    if (IsUnlock()) AddSpinCount(1);
}

int MonopolyManager::Roll() {
    if (SpinCount() <= 0) return 0;
    AddSpinCount(-1);
    return Random::Effects().Range(1, mostEyes + 1);
}

std::vector<Reward> MonopolyManager::Arrive(int eyes) {
    Model().curStep += eyes;
    const int place = PlaceAt(Model().curStep);
    std::vector<Reward> pay;
    if (Visits().gridLevelList[place - 1]++ > 0) {
        Reward coins;
        coins.Amount =
            Random::Effects().Range(Place(place).repeatedReward.minCoins, Place(place).repeatedReward.maxCoins);
        coins.IconPath = "Coins";
        pay = {coins};
        GameModule::RewardManager->SaveRewards(pay);
    }
    GameModelManager::Save();
    return pay;
}

int MonopolyManager::GetCurrentMapGridLevel(int gridId) { return Visits().gridLevelList.at(gridId - 1); }

bool MonopolyManager::IsClaimReward(int gridId) {
    const auto& claimed = Visits().mapRewardList;
    return std::find(claimed.begin(), claimed.end(), gridId) != claimed.end();
}

void MonopolyManager::ClaimReward(int gridId) {
    if (!IsUnlockReward(gridId) || IsClaimReward(gridId)) return;
    Visits().mapRewardList.push_back(gridId);
    std::vector<Reward> rewards;
    for (int id : Place(gridId).unlockRewards) GameModule::RewardManager->TryGetRewardList(id, rewards);
    GameModule::RewardManager->SaveRewards(rewards);
    GameModelManager::Save();
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
}
