#pragma once
#include "engine/ui/Label.h"

/// Coins that fly from the win dialog into the pig, and their amount.
class PiggyBankCoinFlyAnimation : public engine::Component {
    FIELDS(PiggyBankCoinFlyAnimation, engine::Component, coins, coinsText, targetButton, coinDelay, coinFlyTime,
           textMoveDistance, textFadeTime, PlayCoinFlyAnimation)
public:
    std::vector<engine::Ref<engine::Object>> coins;  // the first only marks where they lie
    engine::Ref<engine::Label> coinsText;
    engine::Ref<engine::Object> targetButton;
    float coinDelay = 0.2f, coinFlyTime = 0.6f;
    float textMoveDistance = 20, textFadeTime = 0.8f;
    bool isAnimating = false;

    /// Nothing happens while some fly.
    void PlayCoinFlyAnimation(int coinAmount);
    void SetTargetButton(engine::Ref<engine::Object> target) { targetButton = std::move(target); }
    void StopAndReset();

    void Awake() override;
    void OnDisable() override { StopAndReset(); }

private:
    engine::Routine Flight(int coinAmount);
    void Fly(const engine::Ref<engine::Object>& coin);
    void Restore();

    std::vector<engine::Vec3> coinsInitialPos_;
    engine::Vec3 textInitialPos_{0};
    engine::Color textInitialColor_;
};
