#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// Something buried is dug out: its goal has it at once, and it is seen to swell and go.
class CollectBurriedElementAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, sortingLayer, scaleUpDuration, scaleUpCurve, scaleUpScale, scaleUpScalEndRange,
               scaleUpAngle, scaleUpAngleRangeEnd, rotationCurve, bombCurve, distance, useColor, color, brightness,
               timeToLockSlot, additionalParticlesDuration)
        SpriteSortingSettings sortingLayer;
        float scaleUpDuration = 1;  // below 0: it goes at once
        engine::Curve scaleUpCurve;
        float scaleUpScale = 1, scaleUpScalEndRange = 1;   // its last size lies between these
        float scaleUpAngle = 0, scaleUpAngleRangeEnd = 0;  // and its turn between these
        engine::Curve rotationCurve;                       // one that lies across stands up
        engine::Curve bombCurve;
        float distance = 0;  // away from what has uncovered it
        bool useColor = false;
        engine::Color color{0, 0, 0, 0};
        float brightness = 0;
        float timeToLockSlot = 0;
        float additionalParticlesDuration = 0.5f;
    };
    struct CollectGoalParams {
        LevelDefinition::BurriedElement burriedElementDefinition{.orientation = Orientation::Vertical};
        engine::Vec2 place{0};
        Slot* slotToLock = nullptr;
        IntVector2 explosionCentre;
        const SlotDestroyParams* destroyParams = nullptr;  // during the call

        float localRotation() const {
            return burriedElementDefinition.orientation == Orientation::Horizontal ? -90 : 0;
        }
    };
    CollectBurriedElementAction(Match3Game& game, CollectGoalParams params);

    void OnUpdate(float deltaTime) override;

private:
    Routine Play() override;
    Routine ScalePart(TransformBehaviour& view);

    Match3Game& game;
    CollectGoalParams collectParams;
    float lockedTime = 0;
};

}  // namespace QzMatch3
