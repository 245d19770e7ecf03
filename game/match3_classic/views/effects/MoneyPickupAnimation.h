#pragma once
#include "engine/ui/Label.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

ENUM(MoneyStyle, int, Coin, Star)

/// One heap of a MoneyPickupAnimation: coins or stars, with a word below.
class MoneyPickupAnimationMoney : public engine::Component {
public:
    using Style = MoneyStyle;
    struct StylePool {
        FIELDS(StylePool, engine::Record, style, pool)
        Style style = Style::Coin;
        ComponentPool pool;  // of icons, which lie anywhere in its parent
    };
    FIELDS(MoneyPickupAnimationMoney, engine::Component, starStyle, coinStyle, stylePools, bottomLabel)
    engine::Ref<engine::Object> starStyle, coinStyle;
    std::vector<StylePool> stylePools;
    engine::Ref<engine::Label> bottomLabel;

    int index = 0;  // in the row
    Style style = Style::Coin;
    engine::Vec3 startLocalPosition{0}, startTravelScale{1};

    void Init(int place, engine::Vec3 position);
    void Init(int place, engine::Vec3 position, Style look, int count);
    void SetStyle(Style look);
    StylePool* GetStylePool(Style look);
};

/// Stars and coins that pop in and bob until a tap sends them to their counters.
class MoneyPickupAnimation : public engine::Component {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, inAnimationDuration, totalDelayForInAnimationIndexes, inScaleCurve,
               travelDuration, totalDelayForIndexes, travelCurve, travelEndScale, travelScaleCurve, bobDuration,
               bobScale, bobCurve, startScale, randomRange, numberOfCoins, numberOfStars)
        float inAnimationDuration = 1, totalDelayForInAnimationIndexes = 0.5f;
        std::optional<engine::Curve> inScaleCurve;
        float travelDuration = 0.75f, totalDelayForIndexes = 1;
        std::optional<engine::Curve> travelCurve;
        float travelEndScale = 0;
        std::optional<engine::Curve> travelScaleCurve;
        float bobDuration = 1, bobScale = 1.1f;
        std::optional<engine::Curve> bobCurve;
        // Files may hold these; they have no effect.
        float startScale = 0;
        engine::Vec3 randomRange{0};
        int numberOfCoins = 10, numberOfStars = 10;
    };
    struct ShowParams {
        int numberOfCoins = 0, numberOfStars = 0;
        engine::Ref<engine::Object> starDestinationTransform, coinDestinationTransform;
        std::function<void()> onComplete;
    };
    FIELDS(MoneyPickupAnimation, engine::Component, coinPool, elementWith, Callback_OnClick)
    ComponentPool coinPool;
    float elementWith = 200;
    std::vector<engine::Ref<MoneyPickupAnimationMoney>> moneyElements;

    static const Settings& settings();
    void Show(ShowParams params);
    /// Counts once all have popped in.
    void Callback_OnClick();
    void TravelToAnimation();

private:
    engine::Routine DoInAnimation();
    engine::Routine DoTravelToAnimation();

    ShowParams showParams;
    bool isInAnimationComplete = false, isInTranslateAnimation = false;
};

}  // namespace QzMatch3
