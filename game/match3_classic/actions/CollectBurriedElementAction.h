#pragma once
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

/// Something buried is dug out: its goal has it at once, and it is seen to swell and go.
class CollectBurriedElementAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, scaleUpScale, scaleUpAngle, scaleUpDuration, scaleUpCurve, distance, bombCurve)
        float scaleUpScale = 1.5f, scaleUpAngle = 20, scaleUpDuration = 0.45f;
        engine::Curve scaleUpCurve = engine::Ease::OutBack;
        float distance = 0.3f;  // away from what has uncovered it
        engine::Curve bombCurve = engine::Ease::OutQuad;
    };
    CollectBurriedElementAction(Match3Game& game, engine::Vec2 place, Slot* slotToLock, IntVector2 explosionCentre);

private:
    Routine Play() override;
    Match3Game& game;
    engine::Vec2 place;
    IntVector2 explosionCentre;
};

}  // namespace QzMatch3
