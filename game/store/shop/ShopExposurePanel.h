#pragma once
#include "game/store/shop/Carousel.h"
#include "game/store/shop/OfferView.h"

ENUM(ShopExposurePanelType, int, PreGameDialog, Continue, BuyBoosterDialog, RefillLive)

/// A few offers beside the dialogs of a level. It shows itself whenever its dialog does, if the player is far enough
/// and there is something left to buy.
class ShopExposurePanel : public engine::Component {
    FIELDS(ShopExposurePanel, engine::Component, type, view, carousel, card)
public:
    ShopExposurePanelType type = ShopExposurePanelType::PreGameDialog;
    engine::Ref<engine::Object> view;  // what is shown and hidden
    engine::Ref<Carousel> carousel;
    engine::Ref<OfferView> card;  // the template

    void Refresh();

    void Awake() override;
    void OnEnable() override;

private:
    std::vector<engine::Ref<OfferView>> cards_;
};
