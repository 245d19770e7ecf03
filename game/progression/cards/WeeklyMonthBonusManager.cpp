#include "game/progression/cards/WeeklyMonthBonusManager.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/PurchasePopUpController.h"

using namespace engine;

REGISTER(WeeklyMonthBonusManager)

void WeeklyMonthBonusManager::OnInit() {
    ProcedureLogin::SaveLoaded().Add(LoginStep::WeeklyMonthBonus, this,
                                     &WeeklyMonthBonusManager::WeeklyMonthBonusManagerInit);
    IAPManager::instance()->initialized.Add(this, &WeeklyMonthBonusManager::CheckSubscriptions);  // may come later
    GameModule::Ads->hasPaidCard = [this] { return IsAtWeekTime() || IsAtMonthTime(); };
    Match3StagesDB::instance()->unlockReached.Add(this, [this](int passed) {
        if (passed == UnlockLevel()) AnnounceBoth();
    });
}

void WeeklyMonthBonusManager::WeeklyMonthBonusManagerInit() {
    today_ = Clock::Today();
    CheckSubscriptions();
    PurchasePopUpController::Instance()->ShowPurchasePopUp();
    UpdateUnlockState();
    SaveData();
}

void WeeklyMonthBonusManager::CheckSubscriptions() {
    if (!today_) return;
    CheckSubscriptionMonth();
    CheckSubscriptionWeek();
}

/// A new day opens its reward, also in a game that runs.
void WeeklyMonthBonusManager::OnUpdate(float, float) {
    if (!today_ || today_ == Clock::Today()) return;
    today_ = Clock::Today();
    UpdateUnlockState();
    SaveData();
    AnnounceBoth();
}

void WeeklyMonthBonusManager::AnnounceBoth() {
    Month.Announce();
    Weekly.Announce();
}

void WeeklyMonthBonusManager::SaveData() {
    if (today_) GameModelManager::Save();
}

int WeeklyMonthBonusManager::UnlockLevel() const {
    return UnlockLevels::UnlessReduced(WeeklyAndMonthButtonUnlockLevel());
}

bool WeeklyMonthBonusManager::IsWeekUnlockLevel() const {
    return Match3StagesDB::instance()->passedStages() >= WeeklyAndMonthButtonUnlockLevel();
}

void WeeklyMonthBonusManager::BuyWeekly(bool test) {
    if (test || CanBuyWeekly()) Weekly.Restart(Clock::Today());
}

void WeeklyMonthBonusManager::BuyMonth() {
    if (CanBuyMonth()) Month.Restart(Clock::Today());
}

void WeeklyMonthBonusManager::UpdateUnlockState() {
    Weekly.UpdateUnlockState();
    Month.UpdateUnlockState();
}

bool WeeklyMonthBonusManager::CheckShowAds() const {
    const int64_t longest = BonusCard::month.days * Clock::day;
    return TimeSpan{BonusCard::Model().noAdsTime - longest, longest}.IsRunning();
}

void WeeklyMonthBonusManager::CheckPopupUI() {
    if (ABTestConfig::NewbieType > 1) return;
    PopupQueueData& queue = PopupQueueData::AfterLevel();
    if (IsAtWeekTime() && GetWeekUnlockedRewardCount() > 0) queue.AddData({UIType::WeeklyBonusPanel});
    if (IsAtMonthTime() && GetMonthUnlockedRewardCount() > 0) queue.AddData({UIType::MonthBonusPanel});
}
