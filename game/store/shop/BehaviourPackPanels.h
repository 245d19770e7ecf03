#pragma once
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/store/shop/BehaviourManager.h"
#include "game/store/shop/Carousel.h"
#include "game/store/shop/OfferView.h"

/// A pack on offer because of how the player plays, with the reason and the time that is left.
class BehaviourPackCard : public engine::Component {
    FIELDS(BehaviourPackCard, engine::Component, reason, words, timeLeft, offer)
public:
    engine::Ref<engine::Label> reason, words;
    engine::Ref<Countdown> timeLeft;
    engine::Ref<OfferView> offer;

    void Show(GiftTriggerType trigger);
    void Begin() override;

private:
    GiftTriggerType trigger_{};
};

/// The pop-up that offers one pack for the first time.
class BehaviourPackPanel : public CommonPopupPanelBase {
    FIELDS(BehaviourPackPanel, CommonPopupPanelBase, card)
public:
    engine::Ref<BehaviourPackCard> card;

    void Open(const PanelData& userData) override { card->Show(userData.Get<GiftTriggerType>()); }
    PanelData SampleData() override;
};

/// All packs that are on offer, side by side.
class BehaviourPackRollShowPanel : public CommonPopupPanelBase {
    FIELDS(BehaviourPackRollShowPanel, CommonPopupPanelBase, carousel)
public:
    engine::Ref<Carousel> carousel;  // one card for each trigger

    void Open(const PanelData& userData) override;
    PanelData SampleData() override;
};

/// Leads to the packs, and counts down to the end of the first.
class BehaviourPackEntryBtn : public MainEntryBtnBase {
    FIELDS(BehaviourPackEntryBtn, MainEntryBtnBase, countdownText)
public:
    engine::Ref<Countdown> countdownText;

    void Refresh() override;
    void OnClick() override;
    void Awake() override;

private:
    void OnShopChanged(struct ShopPanelRreshEventArgs&) { Refresh(); }
};
