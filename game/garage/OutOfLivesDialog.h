#pragma once
#include "engine/ui/Label.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/view/VisualStyleSet.h"

/// Fills the lives up for coins or for a video, and follows them as they come back by themselves.
class OutOfLivesDialog : public QzMatch3::UILayer {
    FIELDS(OutOfLivesDialog, QzMatch3::UILayer, rect, livesCountLabel, timeCountLabel, priceLabel, coinsLabel,
           widgetsToHide, noLivesStyle, someLivesStyle, fullLivesStyle, Hide, ButtonCallback_RefillLives,
           ButtonCallback_RefillLivesAd)
public:
    using Action = std::function<void()>;
    struct State {
        int lives = 0;
        float secsToNextLife = 0;
    };

    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Label> livesCountLabel, timeCountLabel, priceLabel, coinsLabel;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet noLivesStyle, someLivesStyle, fullLivesStyle;

    /// The opener hears of full lives, of a first one after none, and of the dialog's end.
    void Show(const LivesPriceConfig::PriceConfig& price, Action allLivesRefilled, Action minLivesAvailable,
              Action hide);
    void Hide();
    void ButtonCallback_RefillLives();
    void ButtonCallback_RefillLivesAd();

    void OnGoBack(QzMatch3::NavigationManager&) override { Hide(); }
    void OnEnable() override;
    void Update() override;
    void OnDisable() override;

private:
    static State Now();
    static int maxLives() { return EnergyControlConfig::instance()->totalCoin; }
    SingleCurrencyPrice Price() const { return priceConfig.GetPriceForLives(maxLives() - Now().lives); }
    void Refresh();
    void UpdateVisuals();
    void Fade(float alpha);

    LivesPriceConfig::PriceConfig priceConfig;
    Action onAllLivesRefilled, onMinLivesAvailable, onHide;
    State initState, currentState;
    float sinceRefresh_ = 0;
    bool leaving_ = false;
};
