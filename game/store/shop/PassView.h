#pragma once
#include "engine/ui/Label.h"
#include "game/shared/format/Countdown.h"
#include "game/store/Pass.h"
#include "game/store/shop/ShopCard.h"

/// Offers a pass, and leads to it once it runs.
class PassView : public ShopCard {
    FIELDS(PassView, ShopCard, pass, isOfferOnly, word, timeLeft, Open)
public:
    IAPItemIndex pass = IAPItemIndex::BattlePass;
    bool isOfferOnly = false;         // gone once it runs
    engine::Ref<engine::Label> word;  // on the button
    engine::Ref<Countdown> timeLeft;

    void Open();
    bool NeedShowItemView() const override;
    void Refresh() override;
};
