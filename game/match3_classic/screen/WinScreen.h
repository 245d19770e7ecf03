#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/match3_classic/screen/WinScreenArguments.h"
#include "game/shared/currency/WinScreenCoins.h"

namespace QzMatch3 {

/// The stars that were won; they spin into their counter.
class WinScreenStar : public engine::Component {
    FIELDS(WinScreenStar, engine::Component, image)
public:
    engine::Ref<engine::Image> image;

    void Show() const;
    engine::Routine DoMoveTo(engine::Ref<engine::Object> target);
};

/// What a won stage brings, for all to see: stars and coins fly into their counters after a tap, and a video makes more
/// of them. Whoever opens it has paid the stage; it pays only what the video adds.
class WinScreen : public engine::Component {
    FIELDS(WinScreen, engine::Component, particles, tapContainer, thingsTofadeAtEnd, star, coins,
           normalAnimationContainer, goAd, adsRatioText, tDiamonds, minTimeBeforeCanTap, listEndHideGo, txtTapToHide,
           starDisplay, coinDisplay, starTarget, coinTarget, ButtonCallback_OnTap, ButtonCallback_OnADX3)
public:
    using InitArguments = WinScreenArguments;
    struct Settings {
        FIELDS(Settings, engine::Record, starTravelDuration, starRotationAngle, starEndScale, backgroundFadeOutDuration,
               coinTravelDuration, coinEndScale, maxCoinsToAnimate)
        float starTravelDuration = 1, starRotationAngle = 760, starEndScale = 0;
        int maxCoinsToAnimate = 100;
        // Files may hold these; they have no effect.
        float backgroundFadeOutDuration = 0.5f, coinTravelDuration = 0.75f, coinEndScale = 0;
    };
    static const Settings& settings();

    UIQzParticleCreator particles;
    engine::Ref<engine::Object> tapContainer, normalAnimationContainer, goAd;
    std::vector<engine::Ref<engine::CanvasGroup>> thingsTofadeAtEnd;
    std::vector<engine::Ref<engine::Object>> listEndHideGo;  // go with the tap
    engine::Ref<WinScreenStar> star;
    engine::Ref<WinScreenCoins> coins;
    engine::Ref<engine::Label> adsRatioText, tDiamonds, txtTapToHide;
    engine::Ref<CurrencyDisplay> starDisplay, coinDisplay;  // their parent shows itself at a tap
    engine::Ref<engine::Object> starTarget, coinTarget;
    float minTimeBeforeCanTap = 1;

    /// How much a video multiplies.
    static int AdsRatio();
    void Show(std::shared_ptr<InitArguments> arguments);
    void Hide() { SetActive(false); }
    const engine::Ref<CurrencyPanel>& currencyPanel() const { return initArguments->currencyPanel; }
    void ButtonCallback_OnTap();
    void ButtonCallback_OnADX3();

private:
    void Init(std::shared_ptr<InitArguments> arguments);
    engine::Routine DoPlainAnimation();
    engine::Routine DoWaitForTap();
    void ShowGiftAndCoinEffect();
    void ShowMultiplied();
    engine::Ref<CurrencyDisplay> CallersDisplay(CurrencyType type) const;

    std::shared_ptr<InitArguments> initArguments;
    struct TapState {
        bool isTapped = false, isWaitingForTap = false;
    } tapState;
};

}  // namespace QzMatch3
