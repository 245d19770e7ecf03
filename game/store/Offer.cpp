/*
 * Turns rows of the two tables sold for money into `Offer` values and routes their purchases. `Of`
 * copies the texts of a row and marks the ids that stand for a pass; with that mark `CanBuy` and
 * `Grant` turn to the pass side of the shop manager, without it to the manager of the offer's own
 * table. `AnnounceAll` registers both methods with `IAPManager` under the product id, and `Buy`
 * hands over just that id, so what a purchase gives is decided by the registered callbacks.
 */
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

}  // namespace

std::optional<Offer> Offer::Of(OfferTable table, int id) {
    if (table == OfferTable::Shop) {
        const cfg::ShopItem* row = Tables().TbShop.GetOrDefault(id);
        if (!row) return {};
        Offer offer = FromRow(table, *row);
        // In this table the ids up to 3 are the passes themselves: row 2 becomes the week pass,
        // row 4 is an ordinary item. Ordinary rows therefore have to be numbered from 4 on.
        if (id <= int(IAPItemIndex::Month)) offer.pass = IAPItemIndex(id);
        return offer;
    }
    const cfg::IAPShopItem* row = Tables().TbIAPShop.GetOrDefault(id);
    if (!row) return {};
    Offer offer = FromRow(table, *row);
    offer.icon = row->IconPath;
    // Here the battle pass has an id of its own, while week and month keep their enum numbers 2
    // and 3.
    if (id == IAPShopManager::battlePassId) offer.pass = IAPItemIndex::BattlePass;
    if (id == int(IAPItemIndex::Week) || id == int(IAPItemIndex::Month)) offer.pass = IAPItemIndex(id);
    return offer;
}

void Offer::AnnounceAll() {
    const auto announce = [](const std::optional<Offer>& offer) {
        // The ids come from the table's own rows, so `Of` finds each of them and the optional can
        // be read unchecked. A row without a product id has nothing to register under.
        if (offer->productId.empty()) return;
        // Both callbacks hold their own copy of the offer, because they are called long after this
        // loop has ended.
        IAPManager::instance()->Sells(offer->productId, {[offer] { return offer->CanBuy(); },
                                                         [offer]() -> IAPManager::Granted {
                                                             // A refused grant returns an empty `Granted`, and
                                                             // the rewards are not looked up.
                                                             if (!offer->Grant()) return {};
                                                             return offer->Rewards();
                                                         }});
    };
    for (const auto& row : Tables().TbShop.DataList()) announce(Of(OfferTable::Shop, row.Id));
    for (const auto& row : Tables().TbIAPShop.DataList()) announce(Of(OfferTable::IAPShop, row.Id));
}

bool Offer::CanBuy() const {
    // The pass itself is asked only after the shop manager has agreed.
    if (pass) return GameModule::ShopManager->CanBuyPassShopItem(*pass) && Pass::Of(*pass)->IsUnlock();
    return table == OfferTable::Shop ? GameModule::ShopManager->CanBuyIAPItem(id)
                                     : IAPShopManager::instance()->CanBuyIAPItem(id);
}

std::string Offer::Price() const { return IAPManager::instance()->PriceText(productId, price); }

std::vector<Reward> Offer::Rewards() const {
    // Goes by the table even for a pass, unlike `CanBuy` and `Grant`.
    return table == OfferTable::Shop ? GameModule::ShopManager->GetIAPShopItemReward(id)
                                     : IAPShopManager::instance()->GetIAPShopItemReward(id);
}

bool Offer::Grant() const {
    // The mark wins over the table: the week pass ends in the same call whichever table its card
    // came from.
    if (pass) return GameModule::ShopManager->BuyPassShopItem(*pass);
    return table == OfferTable::Shop ? GameModule::ShopManager->BuyIAPShopItemWithId(id)
                                     : IAPShopManager::instance()->BuyIAPShopItemWithId(id);
}

void Offer::Buy(std::function<void()> bought) const {
    IAPManager::instance()->BuyAndShow(productId, [bought] {
        // `bought` may be left out, and calling an empty `std::function` would throw.
        if (bought) bought();
    });
}
