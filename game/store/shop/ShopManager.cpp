#include "game/store/shop/ShopManager.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/progression/wheel/WheelRewardPanel.h"
#include "game/shared/timing/TimeSpan.h"
#include "game/store/gifts/GiftsDefinitionDB.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"

using namespace engine;

REGISTER(ShopManager)

namespace {

constexpr int64_t limitedTime = 6 * Clock::day, limitedCycle = 10 * Clock::day;

ShopModel& Saved() { return IAPShopManager::model(); }
const cfg::Tables& Tables() { return GameModule::DataTable->Table(); }
const cfg::TbBox& boxTable() { return Tables().TbBox; }
const cfg::TbCoin& coinTable() { return Tables().TbCoin; }
WeeklyMonthBonusManager& Cards() { return *GameModule::WeeklyMonthBonusManager.Get(); }

std::vector<Reward> RewardsOf(int rewardId) {
    std::vector<Reward> rewards;
    GameModule::RewardManager->TryGetRewards(rewardId, rewards);
    return rewards;
}

}  // namespace

void ShopManager::OnInit() {
    ProcedureLogin::SaveLoaded().Add(LoginStep::Shop, this, &ShopManager::ShopInit);
    ProcedureLogin::SaveLoaded().Add(LoginStep::IAPShop, this, [] { IAPShopManager::instance()->Init(); });
    GameModule::RewardManager->noAdsGranted.Add(this, [] { IAPShopManager::instance()->UnlockNoAds(); });
}

void ShopManager::ShopInit() {
    CoinRefreshMinutes = BoxRefreshMinutes = ABTestConfig::FreeCoinsCountdown;
    RefreshIAA();
    SaveData();
    CheckRedDots();
    for (const cfg::ShopItem& row : ConfigDic().DataList()) {
        const int id = row.Id;
        const auto grant = [this, id]() -> IAPManager::Granted {
            if (!BuyIAPShopItemWithId(id)) return {};
            return GetIAPShopItemReward(id);
        };
        if (!NameOf(IAPItemIndex(id)).empty())
            SellPass(row.GoogleId, IAPItemIndex(id));
        else if (!row.GoogleId.empty())
            IAPManager::instance()->Sells(row.GoogleId, {[this, id] { return CanBuyIAPItem(id); }, grant});
    }
}

bool ShopManager::IsUnlock() const { return Match3StagesDB::instance()->passedStages() >= 0; }
const cfg::TbShop& ShopManager::ConfigDic() const { return Tables().TbShop; }
void ShopManager::SaveData() { GameModelManager::Save(); }

void ShopManager::SaveAndTell() {
    SaveData();
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
}

// --- free gifts ---

/// Each judges its day when it is asked, and what was taken under a date that lies in the future counts for the day on
/// which that is first seen. So all are asked as soon as the date changes, or tomorrow would bring nothing.
void ShopManager::RefreshIAA() {
    today_ = Clock::Today();
    coins_.Taken();
    box_.Taken();
    GiftsDefinitionDB::instance()->dailyGifts.IsTakenToday();
    WheelRewardPanel::IsNewDay();
}

void ShopManager::OnUpdate(float, float) {
    if (!today_ || today_ == Clock::Today()) return;
    RefreshIAA();
    CheckRedDots();
}

int ShopManager::NextCoins() const {
    const auto& claims = coinTable().DataList();
    return claims[std::min(size_t(coins_.Taken()), claims.size() - 1)].Amount;
}

int ShopManager::GetCoins(std::function<void()> callback) {
    const auto [isFree, left] = GetCoinCardState();
    if (left <= 0) return -1;
    const int amount = NextCoins();
    coins_.Take([this, amount, isFree, callback = std::move(callback)] {
        QzPlayerSettings::instance()->walletManager.AddCurrency(CurrencyType::coins, amount);
        isFree ? SaveData() : SaveAndTell();
        if (callback) callback();
    });
    return amount;
}

int ShopManager::GetBoxRewardList() const {
    int draw = Random::Play().Range(0, 100);
    for (const cfg::BoxData& box : boxTable().DataList())
        if ((draw -= box.Rate) < 0) return box.RewardId;
    return -1;
}

void ShopManager::GetBox(int rewardId, std::function<void()> callback) {
    if (!CanGetBox()) return;
    box_.Take([this, rewardId, callback = std::move(callback)] {
        GameModule::RewardManager->SaveReward(rewardId);
        SaveAndTell();
        if (callback) callback();
    });
}

std::vector<Reward> ShopManager::GetBoxReward(int rewardId) const { return RewardsOf(rewardId); }

// --- rows ---

bool ShopManager::CanBuyIAPItem(int id) const {
    if (id == 4 || id == 5) return CanPurchaseIAPLimitTimeItem();
    return id != starterSaleId || !Saved().starterSaleIsPurchased;
}

int64_t ShopManager::GetIAPLimitRemainTime() const {
    return std::max<int64_t>(0, limitedTime - TimeSpan{Saved().initTime}.Elapsed() % limitedCycle);
}

std::vector<Reward> ShopManager::GetIAPShopItemReward(int id) const {
    const cfg::ShopItem* row = ConfigDic().GetOrDefault(id);
    return row ? RewardsOf(row->RewardId) : std::vector<Reward>();
}

bool ShopManager::BuyIAPShopItemWithId(int id) {
    const std::vector<Reward> rewards = GetIAPShopItemReward(id);
    // A limited offer that ended while the player paid is still due.
    if (rewards.empty() || (id == starterSaleId && !CanBuyIAPItem(id))) return false;
    GameModule::RewardManager->SaveRewards(rewards);
    if (id == starterSaleId) Saved().starterSaleIsPurchased = true;
    SaveAndTell();
    return true;
}

// --- passes ---

bool ShopManager::CanBuyPassShopItem(IAPItemIndex id) const {
    switch (id) {
        case IAPItemIndex::BattlePass:
            return GameModule::BattlePassManager->GetBattlePassState() == BattlePassState::NoPurchased;
        case IAPItemIndex::Week: return Cards().CanBuyWeekly();
        case IAPItemIndex::Month: return Cards().CanBuyMonth();
    }
    return true;
}

int64_t ShopManager::GetPassRemainTime(IAPItemIndex id) const {
    switch (id) {
        case IAPItemIndex::BattlePass: return GameModule::BattlePassManager->GetRemainTime();
        case IAPItemIndex::Week: return Cards().GetWeekRemainTime();
        case IAPItemIndex::Month: return Cards().GetMonthRemainTime();
    }
    return 0;
}

bool ShopManager::BuyPassShopItem(IAPItemIndex id) {
    if (!CanBuyPassShopItem(id)) return false;
    switch (id) {
        case IAPItemIndex::BattlePass: GameModule::BattlePassManager->UnLockBattlePass(); break;
        case IAPItemIndex::Week: Cards().BuyWeekly(false); break;
        case IAPItemIndex::Month: Cards().BuyMonth();
    }
    SaveAndTell();
    return true;
}

UIType ShopManager::PanelOf(IAPItemIndex id) {
    switch (id) {
        case IAPItemIndex::Week: return UIType::WeeklyBonusPanel;
        case IAPItemIndex::Month: return UIType::MonthBonusPanel;
        default: return UIType::BattlePassPanel;
    }
}

void ShopManager::SellPass(const std::string& productId, IAPItemIndex id) {
    const auto grant = [this, id]() -> IAPManager::Granted {
        // The subscription may have started this period's card before its order came.
        const bool hasBegun = id != IAPItemIndex::BattlePass && Cards().Of(id).RunsForPaidPeriod();
        if (!hasBegun && !BuyPassShopItem(id)) return {};
        return std::vector<Reward>();
    };
    IAPManager::instance()->Sells(productId, {[this, id] { return CanBuyPassShopItem(id); }, grant, PanelOf(id)});
}
