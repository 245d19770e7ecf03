#pragma once
#include "engine/ui/Label.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/currency/CurrencyPanel.h"

/// Coins that were won: they burst out of their heap, and fly into a counter one after the other.
class WinScreenCoins : public engine::Component {
    FIELDS(WinScreenCoins, engine::Component, coinsPool, coinImage, coinsLabel, coinStartPosArray, genDuration,
           moveDuration, interval, genCurve, moveCurve)
public:
    ComponentPool coinsPool;
    engine::Ref<engine::Object> coinImage;
    engine::Ref<engine::Label> coinsLabel;
    std::vector<engine::Ref<engine::Object>> coinStartPosArray;  // one coin flies for each
    float genDuration = 0.5f, moveDuration = 1, interval = 0.1f;
    engine::Curve genCurve, moveCurve;  // of the part of the time that has gone by, divided by the duration

    /// How many coins a flight is to show at most. The settings of the classic board, which stands higher, say it.
    inline static int (*maxCoinsToAnimate)() = [] { return 100; };

    /// `display` shows the balance before and after a flight.
    void Init(int64_t wonCoins, engine::Ref<CurrencyDisplay> display = {});
    void RefreshWonCoins(int64_t wonCoins) const;
    /// The count decides only whether anything flies.
    engine::Routine DoMoveCoinsCoroutine(int count, engine::Ref<engine::Object> destination, int64_t startCoins,
                                         int64_t endCoins);

private:
    engine::Routine DoMoveCoinCoroutine(engine::Ref<engine::Object> coin, engine::Vec3 spawn, engine::Vec3 destination);
    engine::Routine DoMoveCoinToDest(engine::Ref<engine::Object> coin, engine::Vec3 destination);

    engine::Ref<CurrencyDisplay> display_;
};
