#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/store/shop/ShopCard.h"

ENUM(FreeGiftKind, int, Coins, Box)

/// One of the day's free gifts, and how it can be had now: for nothing, for a video, after a wait, or no more today.
class FreeGiftView : public ShopCard {
    FIELDS(FreeGiftView, ShopCard, gift, amount, take, word, video, Take)
public:
    FreeGiftKind gift = FreeGiftKind::Coins;
    engine::Ref<engine::Label> amount;
    engine::Ref<engine::Button> take;
    engine::Ref<engine::Label> word;    // on it,
    engine::Ref<engine::Object> video;  // beside this

    void Take() { TakeGift(gift); }
    void Refresh() override;
    void Begin() override;

    /// Hands the gift out and shows what it was.
    static void TakeGift(FreeGiftKind gift);
};
