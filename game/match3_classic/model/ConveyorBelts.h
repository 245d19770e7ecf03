#pragma once
#include "game/match3_classic/model/BoardAction.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/match3_classic/model/SlotComponent.h"

namespace QzMatch3 {

/// A gap that travels on a belt, or a hole in a slot: nothing falls or is swapped into it.
class EmptyConveyorSpace : public SlotComponent {
public:
    Flags flags() const override {
        return isMoveIntoSlotSuspended | isSlotGravitySuspended | isSlotSwapSuspended |
               isPreventingOtherChipsToFallIntoSlot | isPreventingGravity | isCreatePowerupWithThisSlotSuspended |
               isMovingWithConveyor | isAttachGrowingElementSuspended | isPlaceBubbleSuspended;
    }
    PieceLook look() const override { return {ChipType::EmptyConveyorSpace}; }
    void OnAddedToSlot(Slot& slot) override;
};

/// A belt. After every move of the player, once the board is still, it carries what lies on its slots one slot on. The
/// rules see that at once; the rest is to be looked at, and nobody touches the belt meanwhile.
class ConveyorBeltBoardComponent : public BoardComponent {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delayBeforeMove, duration, pipeDuration, travelCurve, pipeTravelCurve,
               minTimeNotMoveBeforeCanStartConveyor)
        float delayBeforeMove = 0;
        float duration = 0.35f;
        float pipeDuration = 0.5f;  // from the end of an open belt to its beginning
        engine::Curve travelCurve = engine::Ease::InOutQuad, pipeTravelCurve = engine::Ease::InOutSine;
        float minTimeNotMoveBeforeCanStartConveyor = 0.25f;  // everything on it lay still for so long
    };

    ConveyorBeltBoardComponent(Match3Game& game, LevelDefinition::ConveyorBelt belt);
    const LevelDefinition::ConveyorBelt conveyorBeltDef;
    /// How far it has got on to the next slot, 0 to 1.
    float travel() const { return travel_; }

    void Update(float deltaTime) override;
    bool isMoving() const override { return isMoving_; }
    bool isAboutToMove() const override;  // there was a move since its last one
    bool IsMoveConveyorSuspended() const override;

private:
    struct Movement {
        Slot* fromSlot;
        Slot* toSlot;
        std::vector<engine::Ref<SlotComponent>> moveComponents;
    };
    void StartMove();
    void UpdateMove(float deltaTime);
    engine::Vec2 PlaceOf(const Movement& movement, float time) const;

    Match3Game& game;
    std::vector<Movement> moves_;  // in the order of travel; the last one leads back to the beginning
    Lock lock_;
    int movesCountWhenTookAction_ = 0;
    float movingTime_ = 0, travel_ = 0;
    bool isMoving_ = false;
};

}  // namespace QzMatch3
