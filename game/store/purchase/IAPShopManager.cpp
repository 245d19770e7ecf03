#include "game/store/purchase/IAPShopManager.h"

#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/BehaviourManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

ShopModel& IAPShopManager::model() {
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
    model().newStarterIsPurchased = !store.CheckNonConsumableCanBuy(starter) && !store.HasOpenOrder(starter);
    SaveData();
    for (const cfg::IAPShopItem& row : ConfigDic().DataList()) Sell(row);
}

void IAPShopManager::Sell(const cfg::IAPShopItem& row) {
    const int id = row.Id;
    if (id == battlePassId) return GameModule::ShopManager->SellPass(row.GoogleId, IAPItemIndex::BattlePass);
    if (id == weekId || id == monthId) return GameModule::ShopManager->SellPass(row.GoogleId, IAPItemIndex(id));

    const std::optional<GiftTriggerType> pack = BehaviourManager::TriggerOf(id);
    const auto canBuy = [this, id, pack] {
        if (id == noAdsId) return !HasNoAds();
        return pack ? BehaviourManager::instance()->IsActive(*pack) : CanBuyIAPItem(id);
    };
    const auto grant = [this, id, pack]() -> IAPManager::Granted {
        if (!BuyIAPShopItemWithId(id)) return {};
        std::vector<Reward> given = GetIAPShopItemReward(id);
        if (pack) {
            BehaviourManager::instance()->DeactivateNow(*pack);
            const auto garage = AssembleCarScreen::Instance();
            if (garage && garage->GetObject().IsActive()) garage->RefreshMainBtn();
        }
        if (id == noAdsId) {
            BuyNoAds();
            given.push_back({.RewardType = RewardType::NoAds, .Amount = 1, .IconPath = "NoAds"});
        }
        return given;
    };
    IAPManager::instance()->Sells(row.GoogleId, {canBuy, grant});
}

bool IAPShopManager::CanBuyIAPItem(int id) const {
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
