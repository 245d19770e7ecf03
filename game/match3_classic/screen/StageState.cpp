#include "game/match3_classic/screen/StageState.h"

#include <numeric>

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

namespace QzMatch3 {

using engine::Clock;

int MultiLevelGoals::Goal::RemainingCount() const {
    return std::accumulate(goals.begin(), goals.end(), 0,
                           [](int sum, const GoalBase* goal) { return sum + goal->RemainingCount(); });
}

void MultiLevelGoals::Add(const Match3Goals& match3Goals) {
    movesCount_ += match3Goals.TotalMovesCount();
    for (const auto& goal : match3Goals.goals) GetOrCreateGoal(goal->config).goals.push_back(goal.get());
}

MultiLevelGoals::Goal& MultiLevelGoals::GetOrCreateGoal(const GoalConfig& config) {
    for (const auto& goal : allGoals)
        if (goal->config.IsCompatible(config)) return *goal;
    return *allGoals.emplace_back(std::make_unique<Goal>(Goal{config, {}}));
}

std::vector<const MultiLevelGoals::Goal*> MultiLevelGoals::GetActiveGoals() const {
    std::vector<const Goal*> active;
    for (const auto& goal : allGoals)
        if (!goal->isComplete()) active.push_back(goal.get());
    return active;
}

int MultiLevelGoals::TotalMovesCount() const { return movesCount_ - Match3StagesDB::instance()->GetDecreaseMoves(); }

// --- going on ---

PlayerInfoModel& AddMovesCtrl::Model() {
    constexpr int perDay = 2;
    auto& model = GameModelManager::GetGameModel().PlayerInfoModel;
    const bool isNew = !model;
    if (isNew) model = std::make_shared<PlayerInfoModel>();
    const int64_t now = Clock::Now(), last = model->lastLoginTime;
    const bool isOtherDay = now / Clock::day != last / Clock::day;
    const bool isAfterNoon = now / (Clock::day / 2) != last / (Clock::day / 2);
    if (isOtherDay) model->retryDiscountNum = perDay;
    if (isAfterNoon) {  // true on every other day, too
        model->adsRetriveCount = perDay;
        model->lastLoginTime = now;
        GameModelManager::Save();
    }
    return *model;
}

void AddMovesCtrl::Use() {
    PlayerInfoModel& model = Model();
    model.retryDiscountNum = std::max(model.retryDiscountNum - 1, 0);
    --addMovesCount;
    GameModelManager::Save();
}

bool AddMovesCtrl::CanAdsAddMove() {
    if (AdsRetryCount() < 1) return false;
    const int left = --Model().adsRetriveCount;
    Use();
    if (left < 2) ProductAnalyticsTrack::IndependentEventRecord(left ? "FirstAdStep" : "SecondAdStep");
    return true;
}

bool AddMovesCtrl::CanCoinAddMoves() {
    if (coinRetryCount < 1) return false;
    --coinRetryCount;
    Use();
    return true;
}

const BuyMovesPricesConfig& BuyMovesPricesConfig::instance() {
    return *ConfigAsset<BuyMovesPricesConfig>("BuyMovesPricesConfig");
}

const BuyMovesPricesConfig::OfferConfig& BuyMovesPricesConfig::GetOffer(int index) const {
    static const OfferConfig none{.price = {900, CurrencyType::coins}};
    const auto& offers = AddMovesCtrl::Model().retryDiscountNum > 0 ? discountOffersV29 : offersV29;
    return offers.empty() ? none : offers[size_t(std::clamp(index, 0, int(offers.size()) - 1))];
}

// --- the stage ---

GameProgress* StageState::currentGameProgress() {
    return currentGameProgressIndex < gameProgressList.size() ? &gameProgressList[currentGameProgressIndex] : nullptr;
}

int StageState::Sum(int (*of)(const Match3Game&)) const {
    return std::accumulate(gameProgressList.begin(), gameProgressList.end(), 0,
                           [&](int sum, const GameProgress& board) { return sum + of(*board.game); });
}

int StageState::timesBoughtMoves() const {
    return std::accumulate(gameProgressList.begin(), gameProgressList.end(), 0,
                           [](int sum, const GameProgress& board) { return sum + board.timesBoughtMoves; });
}

}  // namespace QzMatch3
