#include "game/progression/cards/WeeklyMonthBonusManager.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "engine/services/Store.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/tables/Tables.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

REGISTER(WeeklyMonthBonusManager)

const BonusCard::Kind BonusCard::week{IAPItemIndex::Week,
                                      7,
                                      AdsRewardType::Weekly,
                                      &WeeklyMonthBonusModel::weeklyStartTime,
                                      &WeeklyMonthBonusModel::weeklyRewardStates,
                                      "Root/Week"};
const BonusCard::Kind BonusCard::month{IAPItemIndex::Month,
                                       30,
                                       AdsRewardType::Month,
                                       &WeeklyMonthBonusModel::monthStartTime,
                                       &WeeklyMonthBonusModel::monthRewardStates,
                                       "Root/Month"};

namespace {

constexpr int unlockLevel = 11;

WeeklyMonthBonusModel& Cards() {
    auto& model = GameModelManager::GetGameModel().weeklyMonthBonusModel;
    if (!model) model = std::make_shared<WeeklyMonthBonusModel>();
    return *model;
}

int64_t Midnight(int64_t time) { return time / Clock::day * Clock::day; }

}  // namespace

// --- the period ---

int BonusCard::UnlockLevel() const { return ABTestConfig::AdsConfigV26 == 3 ? 99999 : unlockLevel; }
bool BonusCard::IsUnlock() const { return Match3StagesDB::instance()->passedStages() >= unlockLevel; }

int64_t BonusCard::StartTime() const { return Cards().*kind.start; }
int64_t BonusCard::GetRemainTime() const { return StartTime() + kind.days * Clock::day - Clock::Now(); }
bool BonusCard::IsRunning() const { return StartTime() <= Clock::Now() && GetRemainTime() > 0; }

/// A monthly card that begins in the future waits for the clock to be put right again; no second one is sold meanwhile.
bool BonusCard::CanBuy() const {
    const bool comesBack =
        kind.index == IAPItemIndex::Month && GetRemainTime() > 0 && GetRemainTime() <= 2 * kind.days * Clock::day;
    return !IsRunning() && !comesBack;
}

bool BonusCard::Buy() {
    if (!CanBuy()) return false;
    Restart(Clock::Today());
    return true;
}

void BonusCard::Restart(int64_t start) {
    WeeklyMonthBonusModel& model = Cards();
    model.*kind.start = start;
    model.noAdsTime = std::max(model.noAdsTime, Midnight(start) + kind.days * Clock::day);
    auto& states = model.*kind.states;
    states.clear();
    for (int day = 0; day < kind.days; ++day) states[day] = RewardState::Locked;
    GameModelManager::Save();
    changed();
}

void BonusCard::CheckSubscription() {
    const cfg::ShopItem* product = GameModule::DataTable->Table().TbShop.GetOrDefault(int(kind.index));
    const auto since =
        product ? Application::Current().services->store->SubscribedSince(product->GoogleId) : std::nullopt;
    if (!since || !CanBuy()) return;
    // A weekly card follows the periods that are paid, and comes once for each.
    if (kind.index == IAPItemIndex::Month)
        Restart(Clock::Today());
    else if (*since != StartTime())
        Restart(*since);
}

// --- its days ---

int BonusCard::Today() const { return int((Clock::Today() - Midnight(StartTime())) / Clock::day); }
bool BonusCard::IsMissed(int day) const { return day != Today(); }

/// A day opens with its date; all close with the card.
BonusCard::RewardState BonusCard::GetState(int day) const {
    const auto& states = Cards().*kind.states;
    const auto state = states.find(day);
    if (state == states.end()) return RewardState::Locked;
    if (state->second == RewardState::Claimed) return RewardState::Claimed;
    return IsRunning() && day <= Today() ? RewardState::Unlocked : RewardState::Locked;
}

int BonusCard::GetUnlockedRewardCount() const {
    int count = 0;
    for (int day = 0; day < kind.days; ++day) count += GetState(day) == RewardState::Unlocked;
    return count;
}

RewardList BonusCard::GetReward(int day) const {
    const auto find = [&](const auto& table) {
        const auto* row = table.GetOrDefault(day);
        return row ? RewardList::Of(row->RewardId, row->IconPath) : RewardList();
    };
    const cfg::Tables& tables = GameModule::DataTable->Table();
    return kind.index == IAPItemIndex::Week ? find(tables.TbWeeklyBonus) : find(tables.TbMonthBonus);
}

bool BonusCard::ClaimReward(int day, std::function<void()> done) {
    if (GetState(day) != RewardState::Unlocked || GetReward(day).rewards.empty()) return false;
    const auto pay = [this, day, done = std::move(done)] {
        if (Claim(day)) done();
    };
    if (IsMissed(day))
        GameModule::Ads->ShowReward(kind.video, pay);
    else
        pay();
    return true;
}

bool BonusCard::Claim(int day) {
    if (GetState(day) != RewardState::Unlocked) return false;  // the video took its time
    (Cards().*kind.states)[day] = RewardState::Claimed;
    GameModule::RewardManager->SaveRewards(GetReward(day).rewards);
    GameModelManager::Save();
    changed();
    return true;
}

// --- both ---

void WeeklyMonthBonusManager::OnInit() {
    Pass::Of(IAPItemIndex::Week) = &Weekly;
    Pass::Of(IAPItemIndex::Month) = &Month;
    for (BonusCard* card : {&Weekly, &Month}) card->changed.Add(this, &WeeklyMonthBonusManager::ShowRedDots);
    ProcedureLogin::SaveLoaded().Add(this, &WeeklyMonthBonusManager::OnSaveLoaded);
}

void WeeklyMonthBonusManager::OnSaveLoaded() {
    today = Clock::Today();
    CheckSubscriptions();
    IAPManager::instance()->initialized.Add(this, &WeeklyMonthBonusManager::CheckSubscriptions);
    ShowRedDots();
}

void WeeklyMonthBonusManager::CheckSubscriptions() {
    Month.CheckSubscription();
    Weekly.CheckSubscription();
}

void WeeklyMonthBonusManager::OnUpdate(float, float) {
    if (!today || today == Clock::Today()) return;
    today = Clock::Today();
    Weekly.changed();
    Month.changed();
}

void WeeklyMonthBonusManager::ShowRedDots() {
    for (BonusCard* card : {&Weekly, &Month})
        GameModule::RedDot->Set(card->kind.redDot, card->GetUnlockedRewardCount());
}
