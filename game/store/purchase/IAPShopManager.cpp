#include "game/store/purchase/IAPShopManager.h"

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

ShopModel& IAPShopManager::Model() {
    auto& model = GameModelManager::GetGameModel().shopModel;
    if (!model) {
        model = std::make_shared<ShopModel>();
        model->initTime = Clock::Now();
        Application::Current().storage->preferences.SetInt("DiscountCycle", 0);
    }
    return *model;
}

void IAPShopManager::Init() {
    Model().isPurchasedNoAds = true;  // the game shows no advertisement that nobody asked for
    GameModelManager::Save();
}

const cfg::IAPShopItem* IAPShopManager::Row(int id) const {
    return GameModule::DataTable->Table().TbIAPShop.GetOrDefault(id);
}

bool IAPShopManager::CanBuyIAPItem(int id) const {
    return id != starterId ||
           (!Model().newStarterIsPurchased && IAPManager::instance()->CheckNonConsumableCanBuy(Row(id)->GoogleId));
}

std::vector<Reward> IAPShopManager::GetIAPShopItemReward(int id) const {
    std::vector<Reward> rewards;
    if (const auto* row = Row(id)) GameModule::RewardManager->TryGetRewards(row->RewardId, rewards);
    return rewards;
}

bool IAPShopManager::BuyIAPShopItemWithId(int id) {
    const std::vector<Reward> rewards = GetIAPShopItemReward(id);
    // The store may know the purchase already: only our own note tells whether it was granted.
    if (rewards.empty() || (id == starterId && Model().newStarterIsPurchased) || (id == noAdsId && !BuyNoAds()))
        return false;
    GameModule::RewardManager->SaveRewards(rewards);
    if (id == starterId) Model().newStarterIsPurchased = true;
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
    GameModelManager::Save();
    return true;
}

bool IAPShopManager::BuyNoAds() {
    if (std::exchange(Model().isPurchasedNoAds, true)) return false;
    GameModelManager::Save();
    GameModule::Event->Fire(BuyNoAdsEventArgs::Create());
    return true;
}

void IAPShopManager::UnlockNoAds() {
    Model().isPurchasedNoAds = true;
    GameModelManager::Save();
}
