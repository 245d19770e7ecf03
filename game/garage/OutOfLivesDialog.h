#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/EnergyManager.h"

/// Fills the lives up for coins or for a video, and follows them as they come back by themselves.
class OutOfLivesDialog : public engine::Component {
    FIELDS(OutOfLivesDialog, engine::Component, rect, livesCountLabel, timeCountLabel, priceLabel, coinsLabel, Hide,
           ButtonCallback_RefillLives, ButtonCallback_RefillLivesAd)
public:
    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Label> livesCountLabel, timeCountLabel, priceLabel, coinsLabel;

    /// `onLives` follows once the player can play again: with full lives, or with a first one after none.
    void Show(const LivesPriceConfig::PriceConfig& price, std::function<void()> onLives);
    void Hide();
    void ButtonCallback_RefillLives();
    void ButtonCallback_RefillLivesAd();

    void Update() override;

private:
    void Refresh();
    SingleCurrencyPrice Price() const;

    LivesPriceConfig::PriceConfig priceConfig;
    std::function<void()> onLives_;
    int livesAtFirst_ = 0;
};
