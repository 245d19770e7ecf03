/*
 * Decides which red dots the shop has and remembers which offers the player has seen. Discount,
 * week card, month card and battle pass are each described by a Cycle, built anew for every call
 * from the current state of its manager. Check compares the number of the running cycle with the
 * one in the preferences, and MarkSeen stores it there. The free coins and the free box store
 * nothing here: their dots follow whether the gift can be taken now.
 */
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/shared/timing/TimeSpan.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

namespace {

/// An offer that comes anew every so many days, and has a dot until the player has seen it.
struct Cycle {
    const char *node, *seenKey;
    bool isUnlocked;
    int64_t start;
    int days;

    // Counts whole cycles since the start: with 10 days each, day 25 gives 2 and day 30 gives 3.
    // Changing the start or the length renumbers the cycles, so numbers already stored no longer
    // match them.
    int Index() const { return int(TimeSpan{start}.Elapsed() / Clock::day / days); }
    bool Check() const {
        // The lock is tested first, so the start of a locked offer is never used. Returning false
        // leaves the node as it was; this method only ever lights it.
        if (!isUnlocked || Index() == Application::Current().storage->preferences.GetInt(seenKey)) return false;
        GameModule::RedDot->Set(node, 1);
        return true;
    }
    void MarkSeen() const {
        // A locked offer stores nothing, so its dot isn't used up before the player can see the
        // offer.
        if (isUnlocked) Application::Current().storage->preferences.SetInt(seenKey, Index());
    }
};

Cycle Discount() { return {ShopDots::iapTab, "DiscountCycle", true, IAPShopManager::model().initTime, 10}; }

Cycle Week() {
    const WeeklyMonthBonusManager& cards = *GameModule::WeeklyMonthBonusManager.Get();
    return {ShopDots::weekCard, "WeekCycle", cards.IsWeekUnlockLevel(), cards.Weekly.StartTime(), 7};
}

Cycle Month() {
    const WeeklyMonthBonusManager& cards = *GameModule::WeeklyMonthBonusManager.Get();
    return {ShopDots::monthCard, "MonthCycle", cards.IsMonthUnlockLevel(), cards.Month.StartTime(), 30};
}

Cycle BattlePass() {
    BattlePassManager& pass = *GameModule::BattlePassManager.Get();
    // An unlocked pass may have no model yet, so it is set up here. The season is therefore
    // fetched only afterwards.
    if (pass.IsUnlock() && !pass.currentBattlePassModel()) pass.BattlePassManagerInit();
    const auto* season = pass.currentBattlePassModel();
    // Without a season the cycle counts as locked, and the 0 as its start is never read.
    return {ShopDots::passCard, "BattlePassCycle", season != nullptr, season ? season->startTime : 0, 30};
}

// Unlike Cycle::Check, this writes the node in both cases, so the dot also goes out when the gift
// is gone.
bool Light(const char* node, bool isLit) {
    GameModule::RedDot->Set(node, isLit);
    return isLit;
}

}  // namespace

// Called for what the checks do to the dots; their answers are dropped.
void ShopManager::CheckRedDots() {
    IsShowDiscountRedDot();
    IsShowWeekRedDot();
    IsShowMonthRedDot();
    IsShowBattepassRedDot();
    IsShowFreeRedDot();
}

bool ShopManager::IsShowDiscountRedDot() { return Discount().Check(); }
bool ShopManager::IsShowWeekRedDot() { return Week().Check(); }
bool ShopManager::IsShowMonthRedDot() { return Month().Check(); }
bool ShopManager::IsShowBattepassRedDot() { return BattlePass().Check(); }

void ShopManager::UnSetDiscountRedDot() { Discount().MarkSeen(); }
void ShopManager::UnSetWeekRedDot() { Week().MarkSeen(); }
void ShopManager::UnSetMonthRedDot() { Month().MarkSeen(); }
void ShopManager::UnSetBattepassRedDot() { BattlePass().MarkSeen(); }

bool ShopManager::IsShowFreeCoinRedDot() { return Light(ShopDots::coinCard, coins_.CanTake(CoinRefreshMinutes)); }
bool ShopManager::IsShowFreeBoxRedDot() { return Light(ShopDots::boxCard, CanGetBox()); }

bool ShopManager::IsShowFreeRedDot() {
    // Until enough stages are passed, neither of the two dots is touched.
    if (Match3StagesDB::instance()->passedStages() < UnlockLevels::Table().shop) return false;
    // Both are called before the "or", since each sets its own dot. Written as one expression, a
    // lit coin dot would keep the box dot from being updated.
    const bool hasCoins = IsShowFreeCoinRedDot(), hasBox = IsShowFreeBoxRedDot();
    return hasCoins || hasBox;
}
