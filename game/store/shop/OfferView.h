#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/format/Countdown.h"
#include "game/store/Offer.h"
#include "game/store/shop/ShopCard.h"

/// Sells a row of a shop's table. What it says comes from the rewards that the row grants and from the store.
class OfferView : public ShopCard {
    FIELDS(OfferView, ShopCard, table, id, place, title, off, coins, price, picture, things, thing, words, timeLeft,
           onlyOnce, Buy)
public:
    OfferTable table = OfferTable::IAPShop;
    int id = 0;
    std::string place;  // in front of the product in reports

    // All but the price may be missing.
    engine::Ref<engine::Label> title, off, coins, price;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Object> things;  // where everything but the coins is laid out,
    engine::Ref<RewardItemView> thing;   // in copies of this, which is hidden itself
    engine::Ref<engine::Label> words;    // what a pass is good for
    engine::Ref<Countdown> timeLeft;     // of offers that end
    engine::Ref<engine::Object> onlyOnce;

    engine::Event<> bought;

    void Show(int newId);
    void Buy();
    bool NeedShowItemView() const override;
    void Refresh() override;

private:
    int shownId_ = 0;
    ComponentPool cells_;
};
