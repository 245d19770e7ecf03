#include "game/store/shop/ShopManager.h"

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/format/DateUtility.h"
#include "game/store/Offer.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"

using namespace engine;

REGISTER(ShopManager)

namespace {

constexpr int limitedDays = 6, limitedCycleDays = 10, freeGiftsFrom = 5;  // the last in passed levels
constexpr const char* discountDot = "Root/Shop/ShopIAPTab";

/// Under which names a pass keeps its red dot, and how long its periods are.
struct PassDot {
    const char *node, *seen;
    int days;
};
const PassDot& DotOf(IAPItemIndex id) {
    static constexpr PassDot dots[] = {{"Root/Shop/ShopPassTab/PassCard", "BattlePassCycle", 30},
                                       {"Root/Shop/ShopPassTab/WeekCard", "WeekCycle", 7},
                                       {"Root/Shop/ShopPassTab/MonthCard", "MonthCycle", 30}};
    return dots[int(id) - 1];
}

ShopModel& Model() { return IAPShopManager::Model(); }
Preferences& Stored() { return Application::Current().storage->preferences; }

int DaysSince(int64_t time) { return int((Clock::Now() - time) / Clock::day); }
int DiscountCycle() { return std::abs(DaysSince(Model().initTime) / limitedCycleDays); }

/// A number that changes with every period of the pass.
int CycleOf(IAPItemIndex id) {
    const int64_t start = Pass::Of(id)->StartTime(), length = DotOf(id).days * Clock::day;
    return int((start + (Clock::Now() - start) / length * length) / length);
}

void SaveAndTell() {
    GameModelManager::Save();
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
}

}  // namespace

// --- free gifts ---

int FreeGift::Taken() const { return DateUtility::IsNewDay(Model().*lastTaken_) ? 0 : Model().*taken_; }

int64_t FreeGift::GetRemainTime() const {
    if (Taken() <= 1) return 0;
    return Model().*lastTaken_ + ABTestConfig::FreeCoinsCountdown * Clock::minute - Clock::Now();
}

bool FreeGift::RefreshRedDot() const {
    GameModule::RedDot->Set(badge_, CanTake());
    return CanTake();
}

void FreeGift::Take(std::function<void()> grant) {
    if (!CanTake()) return;
    const auto take = [this, grant = std::move(grant)] {
        if (Left() <= 0) return;  // several videos were asked for
        Model().*taken_ = Taken() + 1;
        Model().*lastTaken_ = Clock::Now();
        grant();
        RefreshRedDot();
        SaveAndTell();
    };
    IsFree() ? take() : GameModule::Ads->ShowReward(AdsRewardType::Shop, take);
}

// --- the shop ---

ShopManager::ShopManager()
    : freeCoins(&ShopModel::coinGotTimes, &ShopModel::lastCoinGetTicks, "Root/Shop/ShopIAATab/CoinCard"),
      freeBox(&ShopModel::boxGotTimes, &ShopModel::lastBoxGetTicks, "Root/Shop/ShopIAATab/BoxCard") {}

void ShopManager::OnInit() { ProcedureLogin::SaveLoaded().Add(this, &ShopManager::ShopInit); }
void ShopManager::Shutdown() { GameModelManager::Save(); }

void ShopManager::ShopInit() {
    IAPShopManager::instance()->Init();
    Offer::AnnounceAll();
    RefreshRedDots();
}

const cfg::ShopItem* ShopManager::Row(int id) const { return GameModule::DataTable->Table().TbShop.GetOrDefault(id); }

bool ShopManager::CanBuyIAPItem(int id) const {
    if (std::find(std::begin(limitedIds), std::end(limitedIds), id) != std::end(limitedIds))
        return GetIAPLimitRemainTime() > 0;
    return id != starterSaleId || !Model().starterSaleIsPurchased;
}

int64_t ShopManager::GetIAPLimitRemainTime() const {
    const int64_t intoCycle = std::abs(Clock::Now() - Model().initTime) % (limitedCycleDays * Clock::day);
    return std::max(int64_t(0), limitedDays * Clock::day - intoCycle);
}

std::vector<Reward> ShopManager::GetIAPShopItemReward(int id) const {
    std::vector<Reward> rewards;
    if (const auto* row = Row(id)) GameModule::RewardManager->TryGetRewards(row->RewardId, rewards);
    return rewards;
}

bool ShopManager::BuyIAPShopItemWithId(int id) {
    const std::vector<Reward> rewards = GetIAPShopItemReward(id);
    // A limited offer that ended while the player paid is still due.
    if (rewards.empty() || (id == starterSaleId && !CanBuyIAPItem(id))) return false;
    GameModule::RewardManager->SaveRewards(rewards);
    if (id == starterSaleId) Model().starterSaleIsPurchased = true;
    SaveAndTell();
    return true;
}

bool ShopManager::CanBuyPassShopItem(IAPItemIndex id) const { return Pass::Of(id) && Pass::Of(id)->CanBuy(); }

bool ShopManager::BuyPassShopItem(IAPItemIndex id) {
    if (!CanBuyPassShopItem(id) || !Pass::Of(id)->Buy()) return false;
    SaveAndTell();
    return true;
}

void ShopManager::GetCoins(std::function<void(std::vector<Reward>)> shown) {
    const auto& amounts = GameModule::DataTable->Table().TbCoin.DataList();
    const size_t next = FreeGift::perDay - freeCoins.Left();
    if (next >= amounts.size()) return;
    const Reward coins{.RewardType = RewardType::Coins, .Amount = amounts[next].Amount, .IconPath = "Coins"};
    freeCoins.Take([coins, shown = std::move(shown)] {
        GameModule::RewardManager->SaveReward(coins);
        shown({coins});
    });
}

void ShopManager::GetBox(std::function<void(std::vector<Reward>)> shown) {
    int draw = Random::Play().Range(0, 100);
    for (const cfg::BoxData& box : GameModule::DataTable->Table().TbBox.DataList()) {
        if ((draw -= box.Rate) >= 0) continue;
        return freeBox.Take([id = box.RewardId, shown = std::move(shown)] {
            std::vector<Reward> rewards;
            GameModule::RewardManager->TryGetRewards(id, rewards);
            GameModule::RewardManager->SaveRewards(rewards);
            shown(rewards);
        });
    }
}

// --- red dots ---

void ShopManager::RefreshRedDots() {
    if (DiscountCycle() != Stored().GetInt("DiscountCycle")) GameModule::RedDot->Set(discountDot, 1);
    for (const IAPItemIndex id : MembersOf<IAPItemIndex>()) {
        if (Pass::Of(id) && Pass::Of(id)->IsUnlock() && CycleOf(id) != Stored().GetInt(DotOf(id).seen))
            GameModule::RedDot->Set(DotOf(id).node, 1);
    }
    IsShowFreeRedDot();
}

bool ShopManager::IsShowFreeRedDot() {
    if (Match3StagesDB::instance()->passedStages() < freeGiftsFrom) return false;
    const bool coins = freeCoins.RefreshRedDot(), box = freeBox.RefreshRedDot();
    return coins || box;
}

void ShopManager::UnSetRedDot(IAPItemIndex id) {
    GameModule::RedDot->Set(DotOf(id).node, 0);
    if (Pass::Of(id) && Pass::Of(id)->IsUnlock()) Stored().SetInt(DotOf(id).seen, CycleOf(id));
}

void ShopManager::UnSetDiscountRedDot() {
    GameModule::RedDot->Set(discountDot, 0);
    Stored().SetInt("DiscountCycle", DiscountCycle());
}
