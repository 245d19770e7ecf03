#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// A powerup comes out of a hat and flies to the slot where it is put.
class AnimateCarryPiece : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, sortingLayer, sortingLayerFly, travelDuration, travelCurve, startScale,
               scaleUpScale, scaleUpDuration, scaleUpCurve, bombDuration, bombCurve, distanceWithMagicHat)
        SpriteSortingSettings sortingLayer, sortingLayerFly;
        float travelDuration = 1, startScale = 0.5f, scaleUpScale = 1, scaleUpDuration = 1;
        float bombDuration = 0, distanceWithMagicHat = 0;  // of its rise over the hat
        engine::Curve travelCurve, scaleUpCurve, bombCurve;
    };
    AnimateCarryPiece(Match3Game& game, ChipType chipType, IntVector2 originPosition, Slot& destinationSlot);

private:
    Routine Play() override;
    Match3Game& game;
    ChipType chipType;
    IntVector2 originPosition;
    Slot& destinationSlot;
};

}  // namespace QzMatch3
