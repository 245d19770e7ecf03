/*
 * Puts the rows of TbIAPShop on sale at the IAPManager, each as a pair of functions: one that says
 * whether the row may be bought, one that grants it. After a payment the grant runs through Grant
 * and BuyIAPShopItemWithId, which save the rewards and tell the shop views, and the reward list
 * goes back to the seller. What was bought is kept in the ShopModel of the save model, so Init
 * must settle the starter flag there before the rows go on sale.
 */
#include "game/store/purchase/IAPShopManager.h"

#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/BehaviourManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

ShopModel& IAPShopManager::model() {
    // A reference to the saved pointer, so the record made here becomes part of the save model.
    // The DiscountCycle preference lives outside it and restarts with it.
    auto& record = GameModelManager::GetGameModel().shopModel;
    if (!record) {
        record = std::make_shared<ShopModel>();
        record->initTime = Clock::Now();
        Application::Current().storage->preferences.SetInt("DiscountCycle", 0);
    }
    return *record;
}

const cfg::TbIAPShop& IAPShopManager::ConfigDic() const { return GameModule::DataTable->Table().TbIAPShop; }
void IAPShopManager::SaveData() { GameModelManager::Save(); }

void IAPShopManager::Init() {
    model().isPurchasedNoAds = true;  // the game shows no advertisement that nobody asked for
    // The store counts the starter pack as owned from its payment on, but it is due until it was granted.
    const std::string& starter = ConfigDic()[starterId].GoogleId;
    const IAPManager& store = *IAPManager::instance();
    // Owned with no open order means bought and delivered. Paid but still open gives false, so the
    // waiting grant is not refused as a second one.
    model().newStarterIsPurchased = !store.CheckNonConsumableCanBuy(starter) && !store.HasOpenOrder(starter);
    SaveData();
    SellRows();
}

void IAPShopManager::SellRows() {
    IAPManager& store = *IAPManager::instance();
    for (const cfg::IAPShopItem& row : ConfigDic().DataList()) {
        const int id = row.Id;
        // The functions keep the id, not the row, and look the row up again at each purchase. The
        // calls after the loop name some GoogleIds again, so their special handlers come last.
        store.Sells(row.GoogleId, {[this, id] { return CanBuyIAPItem(id); }, [this, id] { return Grant(id); }});
    }

    // These rows are more than their rewards.
    store.Sells(ConfigDic()[noAdsId].GoogleId, {[this] { return !HasNoAds(); }, [this] { return GrantNoAds(); }});
    GameModule::ShopManager->SellPass(ConfigDic()[battlePassId].GoogleId, IAPItemIndex::BattlePass);
    GameModule::ShopManager->SellPass(ConfigDic()[weekId].GoogleId, IAPItemIndex::Week);
    GameModule::ShopManager->SellPass(ConfigDic()[monthId].GoogleId, IAPItemIndex::Month);
    BehaviourManager::instance()->SellPacks();
}

IAPManager::Granted IAPShopManager::Grant(int id) {
    if (!BuyIAPShopItemWithId(id)) return {};
    return GetIAPShopItemReward(id);
}

IAPManager::Granted IAPShopManager::GrantNoAds() {
    // Rewards go first: if the row is refused, the no-ads flag stays as it was.
    IAPManager::Granted given = Grant(noAdsId);
    if (!given) return {};
    BuyNoAds();
    given->push_back({.RewardType = RewardType::NoAds, .Amount = 1, .IconPath = "NoAds"});  // only to be shown
    return given;
}

bool IAPShopManager::CanBuyIAPItem(int id) const {
    // Other ids pass without a look at the table or the store. The starter needs both answers, the
    // saved flag and the store's.
    return id != starterId || (!model().newStarterIsPurchased &&
                               IAPManager::instance()->CheckNonConsumableCanBuy(ConfigDic()[id].GoogleId));
}

std::vector<Reward> IAPShopManager::GetIAPShopItemReward(int index) const {
    std::vector<Reward> rewards;
    if (const auto* row = ConfigDic().GetOrDefault(index))
        GameModule::RewardManager->TryGetRewards(row->RewardId, rewards);
    return rewards;
}

bool IAPShopManager::BuyIAPShopItemWithId(int id) {
    const std::vector<Reward> rewards = GetIAPShopItemReward(id);
    if (rewards.empty() || (id == starterId && model().newStarterIsPurchased)) return false;
    GameModule::RewardManager->SaveRewards(rewards);
    // Set before the event, because IAPShopPanel answers it by asking CanBuyIAPItem and would
    // otherwise keep the starter card.
    if (id == starterId) model().newStarterIsPurchased = true;
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
    SaveData();
    return true;
}

bool IAPShopManager::BuyNoAds() {
    if (HasNoAds()) return false;
    UnlockNoAds();
    GameModule::Event->Fire(BuyNoAdsEventArgs::Create());
    return true;
}

void IAPShopManager::UnlockNoAds() {
    model().isPurchasedNoAds = true;
    SaveData();
}
