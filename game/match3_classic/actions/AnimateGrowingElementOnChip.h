#pragma once
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

/// A flower leaves its pot, flies to a slot and comes up there on a new chip.
class AnimateGrowingElementOnChip : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, travelDuration, travelCurve, startScale, scaleUpScale, scaleUpDuration,
               scaleUpCurve)
        float travelDuration = 0.5f;
        engine::Curve travelCurve = engine::Ease::InOutSine;
        float startScale = 0.5f, scaleUpScale = 1.2f, scaleUpDuration = 0.3f;
        engine::Curve scaleUpCurve = engine::Ease::OutBack;
    };
    AnimateGrowingElementOnChip(Match3Game& game, ItemColor itemColor, engine::Vec2 start)
        : game(game), itemColor(itemColor), start(start) {}

private:
    Routine Play() override;
    Match3Game& game;
    ItemColor itemColor;
    engine::Vec2 start;
};

}  // namespace QzMatch3
