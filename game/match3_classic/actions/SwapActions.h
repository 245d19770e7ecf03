#pragma once
#include "engine/core/Ease.h"
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

/// Moves the chips of two slots into each other's place; only what is seen.
class SwapChipsAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, duration, moveCurve, brightness)
        float duration = 0.18f;
        engine::Curve moveCurve = engine::Ease::InOutSine;
        float brightness = 1.15f;
    };
    /// Where the chip of each slot goes.
    SwapChipsAction(Slot& slot1, Slot& slot2, IntVector2 target1, IntVector2 target2, std::function<void()> onComplete);

private:
    Routine Play() override;
    Slot& slot1;
    Slot& slot2;
    IntVector2 target1, target2;
    std::function<void()> onComplete;
};

/// A move: two neighbours change places, and what comes of it happens. When nothing does, they go back.
class SwapToMatchAction : public BoardAction {
public:
    SwapToMatchAction(Match3Game& game, Slot& slot1, Slot& slot2, bool isInstant);

private:
    Routine Play() override;
    Routine Mix(Chip& chip1, Chip& chip2);
    /// Shows the chips on their way, and ends when they are there.
    Routine Show(IntVector2 target1, IntVector2 target2);

    Match3Game& game;
    Slot& slot1;
    Slot& slot2;
    bool isInstant;
    Lock& slotLock;
};

/// A swap that the rules refuse: the chip leans towards the other slot and comes back.
class ShowSwapNotPossibleAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, duration, moveDistance, moveCurve, moveOutCurve)
        float duration = 0.1f, moveDistance = 0.18f;  // there, and as long back
        engine::Curve moveCurve = engine::Ease::OutQuad, moveOutCurve = engine::Ease::OutBack;
    };
    ShowSwapNotPossibleAction(Slot& slot1, IntVector2 towards);

private:
    Routine Play() override;
    Slot& slot1;
    IntVector2 direction;
};

}  // namespace QzMatch3
