#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/GameScreen.h"

namespace QzMatch3 {

/// What a won stage brings, once for all to see: stars and coins fly into their counters after a tap, and a video makes
/// more of them.
class WinScreen : public engine::Component {
    FIELDS(WinScreen, engine::Component, coinsLabel, tDiamonds, goAd, adsRatioText, coins, star, coinDisplay,
           starDisplay, flyingCoin, ButtonCallback_OnTap, ButtonCallback_OnADX3)
public:
    struct InitArguments {
        int64_t previousCoins = 0, previousStars = 0;
        int coinsWon = 0, diamonds = 0;
        std::function<void()> onComplete;
    };
    engine::Ref<engine::Label> coinsLabel, tDiamonds, adsRatioText, coinDisplay, starDisplay;
    engine::Ref<engine::Object> goAd, coins, star, flyingCoin;

    /// How much a video multiplies.
    static int AdsRatio();
    void Show(InitArguments arguments);
    void ButtonCallback_OnTap();
    void ButtonCallback_OnADX3();

private:
    engine::Routine FlyToCounters();
    InitArguments arguments_;
    bool isTapped_ = false;
    int ratio_ = 1;
};

/// After the last goal every move that is left becomes a powerup, and all powerups of the board go off, for coins.
class WinAnimation {
public:
    /// Ends when nothing is left, or when `isSkipped` says so.
    static engine::Routine Play(GameScreen& screen, engine::Ref<Match3Game> game, std::function<bool()> isSkipped);
    static int CoinsPerChipType(ChipType chipType) {
        return chipType == ChipType::DiscoBall ? 5 : chipType == ChipType::Bomb ? 2 : 1;
    }
};

}  // namespace QzMatch3
