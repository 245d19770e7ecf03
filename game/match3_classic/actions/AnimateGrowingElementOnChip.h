#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// A flower leaves its pot, flies to a slot and comes up there on a chip.
class AnimateGrowingElementOnChip : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, sortingLayer, sortingLayerFly, travelDuration, travelCurve, startScale,
               scaleUpScale, scaleUpDuration, scaleUpCurve)
        SpriteSortingSettings sortingLayer, sortingLayerFly;
        float travelDuration = 1, startScale = 0.5f, scaleUpScale = 1, scaleUpDuration = 1;
        engine::Curve travelCurve, scaleUpCurve;
    };
    struct Destination {
        Slot* destinationSlot = nullptr;    // none: it chooses one when it sets off
        engine::Ref<Chip> chipToConnectTo;  // gets the flower if it lies there; any other gives way to a new chip
        bool forceConvertChip = false;      // this one too
    };
    AnimateGrowingElementOnChip(Match3Game& game, ItemColor itemColor, engine::Vec2 start, Destination destination);
    AnimateGrowingElementOnChip(Match3Game& game, ItemColor itemColor, engine::Vec2 start)
        : AnimateGrowingElementOnChip(game, itemColor, start, Destination()) {}

    static engine::Ref<FlyingPiece> CreateGrowingElementPieceBehaviour(Match3Game& game, engine::Vec2 place);

private:
    Routine Play() override;
    Routine ScalePart(TransformBehaviour& view);
    Routine TravelPart(TransformBehaviour& view, engine::Vec2 end);

    Match3Game& game;
    ItemColor itemColor;
    engine::Vec2 start;
    Destination destination;
    Lock& slotLock = lockContainer.NewLock();
};

}  // namespace QzMatch3
