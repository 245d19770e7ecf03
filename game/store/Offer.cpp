#include "game/store/Offer.h"

#include "engine/Engine.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/OffersDB.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

namespace {

const cfg::Tables& Tables() { return GameModule::DataTable->Table(); }

/// What both tables call alike. Their other columns tell designers what the reward holds.
template <class Row> Offer FromRow(OfferTable table, const Row& row) {
    return {table, row.Id, row.GoogleId, row.Tittle, row.ButtonText, row.OffText};
}

const OffersDB::ProductDefinition* VideoProduct(int id) {
    const auto& all = OffersDB::instance()->products;
    return id >= 1 && id <= int(all.size()) ? &all[id - 1] : nullptr;
}

std::vector<Reward> ContentsOf(const OffersDB::ProductDefinition& product) {
    constexpr int oneBomb = 102001, oneColorBomb = 102011, oneRocket = 102021;  // rows of the reward table
    std::vector<Reward> rewards;
    for (const auto& part : product.offer.config) {
        if (part.usePrice) {
            const bool isCoins = part.price.currency == CurrencyType::coins;
            rewards.push_back({.RewardType = isCoins ? RewardType::Coins : RewardType::Diamonds,
                               .Amount = part.price.cost,
                               .IconPath = isCoins ? "Coins" : "ui/star"});
        } else if (part.useBoosterType && part.boosterType != BoosterType::SeekingMissle) {
            const int id = part.boosterType == BoosterType::BombBooster    ? oneBomb
                           : part.boosterType == BoosterType::DiscoBooster ? oneColorBomb
                                                                           : oneRocket;
            Reward reward = GameModule::RewardManager->GetReward(id).value_or(Reward{});
            reward.Amount = part.count;
            rewards.push_back(reward);
        }
    }
    return rewards;
}

/// A purchase that arrives after its buyer has gone is shown when the player is back in the garage.
Routine ShowAtHome(std::vector<Reward> rewards) {
    co_await Until(
        [] { return ProcedureManager::Flow().IsIn<ProcedureMain>() && GameModule::UI->IsClose(UIGroupType::Normal); });
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
}

}  // namespace

std::optional<Offer> Offer::Of(OfferTable table, int id) {
    if (table == OfferTable::Video) {
        const auto* product = VideoProduct(id);
        return product ? std::optional(Offer{table, id, product->productID, product->offer.name, "Free"})
                       : std::nullopt;
    }
    if (table == OfferTable::Shop) {
        const cfg::ShopItem* row = Tables().TbShop.GetOrDefault(id);
        if (!row) return {};
        Offer offer = FromRow(table, *row);
        if (id <= int(IAPItemIndex::Month)) offer.pass = IAPItemIndex(id);
        return offer;
    }
    const cfg::IAPShopItem* row = Tables().TbIAPShop.GetOrDefault(id);
    if (!row) return {};
    Offer offer = FromRow(table, *row);
    offer.icon = row->IconPath;
    if (id == IAPShopManager::battlePassId) offer.pass = IAPItemIndex::BattlePass;
    if (id == int(IAPItemIndex::Week) || id == int(IAPItemIndex::Month)) offer.pass = IAPItemIndex(id);
    return offer;
}

void Offer::AnnounceAll() {
    const auto announce = [](const std::optional<Offer>& offer) {
        if (offer->productId.empty()) return;
        IAPManager::instance()->Sells(offer->productId, [offer = *offer] {
            if (!offer.Grant()) return false;
            if (!offer.pass) Tasks::Run(ShowAtHome(offer.Rewards()));
            return true;
        });
    };
    for (const auto& row : Tables().TbShop.DataList()) announce(Of(OfferTable::Shop, row.Id));
    for (const auto& row : Tables().TbIAPShop.DataList()) announce(Of(OfferTable::IAPShop, row.Id));
}

bool Offer::CanBuy() const {
    if (pass) return GameModule::ShopManager->CanBuyPassShopItem(*pass) && Pass::Of(*pass)->IsUnlock();
    if (table == OfferTable::Video) return true;
    return table == OfferTable::Shop ? GameModule::ShopManager->CanBuyIAPItem(id)
                                     : IAPShopManager::instance()->CanBuyIAPItem(id);
}

std::string Offer::Price() const {
    return table == OfferTable::Video ? price : IAPManager::instance()->PriceText(productId, price);
}

std::vector<Reward> Offer::Rewards() const {
    if (table == OfferTable::Video) return ContentsOf(*VideoProduct(id));
    return table == OfferTable::Shop ? GameModule::ShopManager->GetIAPShopItemReward(id)
                                     : IAPShopManager::instance()->GetIAPShopItemReward(id);
}

bool Offer::Grant() const {
    if (table == OfferTable::Video) {
        VideoProduct(id)->ConsumeProduct();
        ProtoModels::InAppPurchaseDAO purchase;
        purchase.productId = productId;
        purchase.purchasedSomething = true;
        purchase.timeUtc = Clock::UtcNow();
        QzPlayerSettings::instance()->AddPurchase(purchase);
        return true;
    }
    if (pass) return GameModule::ShopManager->BuyPassShopItem(*pass);
    return table == OfferTable::Shop ? GameModule::ShopManager->BuyIAPShopItemWithId(id)
                                     : IAPShopManager::instance()->BuyIAPShopItemWithId(id);
}

void Offer::Buy(std::function<void()> bought) const {
    const auto granted = [offer = *this, bought = std::move(bought)] {
        if (!offer.Grant()) return;
        QzSoundSystem::Play(SFXType::PurchaseSuccess);
        if (bought) bought();
        if (!offer.pass) GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{offer.Rewards()});
    };
    if (table == OfferTable::Video)
        GameModule::Ads->ShowReward(AdsRewardType::GiftBox, granted);
    else
        IAPManager::instance()->BuyProduct(productId, granted);
}
