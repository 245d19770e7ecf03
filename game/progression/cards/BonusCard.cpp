/*
 * Runs the weekly and the monthly card with the same code, where a Kind supplies the length, the
 * product and the saved fields to work on. Restart begins a period and locks its days,
 * UpdateUnlockState opens those that have come, and ClaimReward pays an open day once.
 * CheckSubscription starts a card for a period that the store reports as paid but that has none
 * yet.
 */
#include "game/progression/cards/BonusCard.h"

#include "engine/services/Services.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/format/DateUtility.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/PurchasePopUpController.h"

using namespace engine;

namespace {
const cfg::TbWeeklyBonus& configWeeklyDic() { return GameModule::DataTable->Table().TbWeeklyBonus; }
const cfg::TbMonthBonus& configMonthDic() { return GameModule::DataTable->Table().TbMonthBonus; }
}  // namespace

// The pointers to members choose which fields of the shared save model this card reads and writes,
// so neither card touches the other's start or days.
const BonusCard::Kind BonusCard::week{IAPItemIndex::Week, 7, AdsRewardType::Weekly,
                                      &WeeklyMonthBonusModel::weeklyStartTime,
                                      &WeeklyMonthBonusModel::weeklyRewardStates};
const BonusCard::Kind BonusCard::month{IAPItemIndex::Month, 30, AdsRewardType::Month,
                                       &WeeklyMonthBonusModel::monthStartTime,
                                       &WeeklyMonthBonusModel::monthRewardStates};

WeeklyMonthBonusModel& BonusCard::Model() {
    auto& model = GameModelManager::GetGameModel().weeklyMonthBonusModel;
    // Created on first use, so callers can rely on a model being there.
    if (!model) model = std::make_shared<WeeklyMonthBonusModel>();
    return *model;
}

void BonusCard::Announce() const {
    if (kind.index == IAPItemIndex::Week)
        GameModule::Event->Fire(ShowWeeklyEventArgs::Create());
    else
        GameModule::Event->Fire(ShowMonthlyEventArgs::Create());
}

// --- the period ---

int64_t BonusCard::RemainTime() const { return Period().End() - Clock::Now(); }

void BonusCard::Restart(int64_t start) {
    WeeklyMonthBonusModel& model = Model();
    model.*kind.start = start;
    // Both cards share noAdsTime, and a new card may only extend it. With a month card that lasts
    // to day 30, a week card begun on day 10 would reach day 17, so 30 stays.
    model.noAdsTime = std::max(model.noAdsTime, DateUtility::GetDayZero(start) + kind.days * Clock::day);
    auto& states = model.*kind.states;
    states.clear();
    for (int day = 0; day < kind.days; ++day) states[day] = RewardState::Locked;
    // Needs the new start and the locked days in place. A card that starts today has day 0 open at
    // once.
    UpdateUnlockState();
    GameModelManager::Save();
    PurchasePopUpController::Withdraw(kind.index);
    Announce();
}

const std::string& BonusCard::ProductId() const {
    return GameModule::DataTable->Table().TbShop[int(kind.index)].GoogleId;
}

std::optional<int64_t> BonusCard::PaidSince() const {
    return Application::Current().services->store->SubscribedSince(ProductId());
}

// A card counts from midnight. A store may count the paid period from the hour of its payment, so that it outlasts its
// card by some hours. A card that began on the day of the payment or later is that period's.

bool BonusCard::RunsForPaidPeriod() const {
    const auto since = PaidSince();
    return since && IsRunning() && StartTime() >= DateUtility::GetDayZero(*since);
}

void BonusCard::CheckSubscription() {
    const auto since = PaidSince();
    // Paid on Monday at 15:00, a week card ends at midnight a week later while the store may
    // report the payment for 15 hours more. Its start is not before that Monday's midnight, so no
    // second card begins.
    if (!since || !CanBuy() || StartTime() >= DateUtility::GetDayZero(*since)) return;
    if (IAPManager::instance()->HasOpenOrder(ProductId())) return;  // that starts it
    // A week card starts at its payment, so days that have passed since then open together. A
    // month card starts today, however long ago the payment was.
    Restart(kind.index == IAPItemIndex::Month ? Clock::Today() : *since);
}

// --- its days ---

int BonusCard::Today() const { return int((Clock::Today() - TimeSpan::CountedDay(StartTime())) / Clock::day); }

void BonusCard::UpdateUnlockState() {
    if (!IsRunning()) return;
    // Only locked days change, so claimed ones stay claimed and an open day that was not fetched
    // stays open. Nothing is saved here; Restart does that itself.
    for (auto& [day, state] : Model().*kind.states)
        if (day <= Today() && state == RewardState::Locked) state = RewardState::Unlocked;
}

BonusCard::RewardState BonusCard::GetState(int day) const {
    const auto& states = Model().*kind.states;
    // Looks before reading, so that asking for an unknown day adds no entry to the saved map.
    return states.contains(day) ? states.at(day) : RewardState::Locked;
}

int BonusCard::UnlockedCount() const {
    int count = 0;
    for (const auto& [day, state] : Model().*kind.states) count += state == RewardState::Unlocked;
    return count;
}

RewardList BonusCard::GetReward(int day) const {
    // The two tables have different row types, hence the generic lambda. A day without a row gives
    // an empty list, which ClaimReward refuses.
    const auto find = [&](const auto& table) {
        const auto* row = table.GetOrDefault(day);
        return row ? RewardList::Of(row->RewardId, row->IconPath) : RewardList();
    };
    return kind.index == IAPItemIndex::Week ? find(configWeeklyDic()) : find(configMonthDic());
}

// With a video, true means only that it was asked for: the reward and the action follow when pay
// runs. After false the action is not called.
bool BonusCard::ClaimReward(int day, bool watchAd, std::function<void()> action) {
    if (GetState(day) != RewardState::Unlocked || GetReward(day).rewards.empty()) return false;
    const auto pay = [this, day, action = std::move(action)] {
        if (GetState(day) != RewardState::Unlocked) return;  // several videos were asked for
        (Model().*kind.states)[day] = RewardState::Claimed;
        GameModule::RewardManager->SaveRewards(GetReward(day).rewards);
        // One save covers both the claimed mark and the reward, and it comes before the action.
        GameModelManager::Save();
        if (action) action();
    };
    if (watchAd)
        GameModule::Ads->ShowReward(kind.video, pay);
    else
        pay();
    return true;
}
