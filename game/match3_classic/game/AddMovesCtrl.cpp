/*
 * Picks the offer for extra moves and keeps count of the retries a player has left. The counts
 * live in the saved PlayerInfoModel: AddMovesCtrl spends from them, RefreshManager fills them up
 * as time passes, and GetOffer reads them to choose between the discount list and the normal one.
 * Spending and refilling both end with a save.
 */
#include "game/match3_classic/game/AddMovesCtrl.h"

#include "engine/core/Time.h"
#include "game/match3_classic/screen/StageState.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/savemodel/GameModelManager.h"

namespace QzMatch3 {

using engine::Clock;

REGISTER(RefreshManager)

namespace {
constexpr int64_t kHalfDay = Clock::day / 2;
}

const BuyMovesPricesConfig& BuyMovesPricesConfig::instance() {
    return *ConfigAsset<BuyMovesPricesConfig>("BuyMovesPricesConfig");
}

const BuyMovesPricesConfig::OfferConfig& BuyMovesPricesConfig::GetOffer(int index) const {
    static const OfferConfig withoutList{.movesCount = 5, .price = {900, CurrencyType::coins}};
    const auto& list = RefreshManager::model().retryDiscountNum > 0 ? discountOffersV29 : offersV29;
    // Past the end the last offer goes on: with three offers, index 5 gives the third. The empty
    // case must be caught first, as clamp needs an upper bound of at least 0.
    return list.empty() ? withoutList : list[size_t(std::clamp(index, 0, int(list.size()) - 1))];
}

const BuyMovesPricesConfig::OfferConfig& BuyMovesPricesConfig::GetOffer(const StageState& stageState) const {
    return GetOffer(stageState.timesBoughtMoves());
}

// --- a board's ---

int AddMovesCtrl::AdsRetryCount() const { return RefreshManager::model().adsRetriveCount; }

void AddMovesCtrl::SetAdsRetryCount(int count) {
    // `count` replaces the number left. It is written before UseOne, whose save then covers both.
    RefreshManager::model().adsRetriveCount = count;
    UseOne();
}

void AddMovesCtrl::SetCoinRetryCount(int count) {
    coinRetryCount = count;
    UseOne();
}

void AddMovesCtrl::UseOne() {
    PlayerInfoModel& model = RefreshManager::model();
    // Stops at 0, where GetOffer turns to the normal list. Retries by ad and by coins both use up
    // a discount.
    model.retryDiscountNum = std::max(model.retryDiscountNum - 1, 0);
    --addMovesCount;
    GameModelManager::Save();
}

// --- the day's ---

PlayerInfoModel& RefreshManager::model() {
    auto& model = GameModelManager::GetGameModel().PlayerInfoModel;
    if (!model) {
        model = std::make_shared<PlayerInfoModel>();
        // A new model starts with full counts and the present time, so RefreshData has no earlier
        // day to compare it with.
        model->lastLoginTime = Clock::Now();
        model->retryDiscountNum = maxRetryDiscountCount;
        model->adsRetriveCount = maxAdsRetriveCount;
    }
    return *model;
}

void RefreshManager::RefreshData() {
    PlayerInfoModel& left = model();
    // The old time is read and replaced in one step; the comparisons below need it.
    const int64_t now = Clock::Now(), last = std::exchange(left.lastLoginTime, now);
    const bool isOtherDay = now / Clock::day != last / Clock::day;
    if (isOtherDay) left.retryDiscountNum = maxRetryDiscountCount;
    // Ads are refilled twice a day, discounts once. From day 10.2 to 10.7 the day stays 10 but the
    // half-days go from 20 to 21, so only the ads are refilled.
    if (isOtherDay || now / kHalfDay > last / kHalfDay) left.adsRetriveCount = maxAdsRetriveCount;
    GameModelManager::Save();
}

// Rounds down to the current half-day and adds one: 20.4 gives 21, and exactly 21 gives 22, so the
// answer always lies ahead.
int64_t RefreshManager::NextRefill() { return (Clock::Now() / kHalfDay + 1) * kHalfDay; }

void RefreshManager::Begin() {
    RefreshData();
    CloudSave::instance()->OnLoadReturnMainThread.Add(this, &RefreshManager::OnCloudSaveLoaded);
}

void RefreshManager::OnDisable() {
    // The subscription refers to this object and must not outlast it. CloudSave may have gone
    // first, hence the test.
    if (CloudSave* cloud = CloudSave::instance()) cloud->OnLoadReturnMainThread.RemoveAll(this);
}

}  // namespace QzMatch3
