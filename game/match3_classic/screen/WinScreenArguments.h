#pragma once
#include "game/match3_classic/game/Match3Game.h"

class CurrencyPanel;

namespace QzMatch3 {

/// What a won stage brings. Its listener makes this, the board's win show adds to it, and the win screen shows it.
struct WinScreenArguments {
    int64_t baseStageWonCoins = 0;
    int64_t additionalCoins = 0;  // of the win show
    int64_t previousCoins = 0, previousStars = 0, currentStars = 0;
    std::function<void()> onComplete;  // the win screen has closed
    std::function<void()> onMiddle;    // just before: it hands over to the currency panel
    engine::Ref<Match3Game> game;
    engine::Ref<CurrencyPanel> currencyPanel;
    int diamonds = 0;  // the stars of this win
    int ratio = 1;     // more after a video

    int64_t coinsWon() const { return ratio * (baseStageWonCoins + additionalCoins); }
    int64_t currentCoins() const { return previousCoins + coinsWon(); }
};

}  // namespace QzMatch3
