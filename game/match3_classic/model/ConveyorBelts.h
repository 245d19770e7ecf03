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

/// What pieces ride on, wherever a belt has no gap.
class ConveyorBeltPlate : public SlotComponent {
public:
    Flags flags() const override { return isMovingWithConveyor; }
    void OnAddedToSlot(Slot& slot) override;
};

/// A belt. After every move of the player, once the board is still, it carries what lies on its slots one slot on. The
/// rules see that at once; the rest is to be looked at, and nobody touches a slot before its piece is there.
class ConveyorBeltBoardComponent : public BoardComponent {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delayBeforeMove, duration, pipeDuration, travelCurve, pipeTravelCurve,
               minTimeNotMoveBeforeCanStartConveyor, colorWhenActive, colorWhenMoved, colorChangeSpeed, shouldJump,
               orthoDirectionUp, jumpScale, sortingSettings, jumpUpCurve, jumpDistanceCurve,
               slotsToExtendPastEndOfBoard, pipeScale)
        float delayBeforeMove = 0;
        float duration = 1;
        float pipeDuration = 1;  // twice this from the end of an open belt to its beginning, thrice for a jump
        engine::Curve travelCurve, pipeTravelCurve;
        float minTimeNotMoveBeforeCanStartConveyor = 0.4f;  // everything on it lay still for so long

        engine::Color colorWhenActive, colorWhenMoved;  // while a move is due, and otherwise
        float colorChangeSpeed = 5;

        bool shouldJump = false;     // over the board, in place of the pipes
        float orthoDirectionUp = 0;  // how far to the side
        engine::Vec2 jumpScale{0};   // at the top
        SpriteSortingSettings sortingSettings;
        engine::Curve jumpUpCurve, jumpDistanceCurve;

        int slotsToExtendPastEndOfBoard = 2;  // files may hold these two; no effect
        float pipeScale = 0.95f;
    };
    /// An end of an open belt, which swells and gives way while a piece passes.
    struct Pipe {
        bool isPassed = false;
        engine::Vec2 offsetPosition{0};
    };

    /// Lays its plates.
    ConveyorBeltBoardComponent(Match3Game& game, LevelDefinition::ConveyorBelt belt);

    const LevelDefinition::ConveyorBelt conveyorBeltDef;
    Pipe entrancePipe, exitPipe;  // at its end, and at its beginning
    /// How far it has got on to the next slot, 0 to 1.
    float travel() const { return travel_; }
    engine::Color color() const { return color_; }
    int lastMoveConveyorTookAction() const { return movesCountWhenTookAction_; }

    void Update(float deltaTime) override;
    bool isMoving() const override { return isMoving_; }
    bool needsToActivateConveyor() const override;  // there was a move since its last one
    bool IsMoveConveyorSuspended() const override;
    bool IsHeldUp() const override;

    // --- the game itself calls none of these ---
    static Settings& settings();

private:
    struct Movement;
    /// One leg of the way from the end of an open belt to its beginning.
    struct LinearMove {
        engine::Vec2 startPosition, endPosition;
        bool isJump = false;
        bool resetVisuallyWhenStart = false;
        Pipe* pipe = nullptr;
        bool isStarted = false, isEnded = false;

        void Reset() { isStarted = isEnded = false; }
        void OnStart(const Movement& movement);
        void OnEnd(const Movement& movement);
    };
    struct Movement {
        Slot *fromSlot, *toSlot;
        std::vector<engine::Ref<SlotComponent>> moveComponents;
        std::vector<LinearMove> linearMoves;  // none for a hop to the next slot
        size_t currentLinearMoveIndex = 0;
        float durationScale = 1;
        bool isEnded = false;

        void Reset();
        void Place(engine::Vec2 position, engine::Vec2 scale) const;
    };
    const Slots& GetSlotsToLock() const { return allSlotsList_; }
    const Slots& GetSlotsToCheck() const { return allSlotsList_; }
    void AddWayBack(Movement& movement);
    void StartMove();
    void UpdateMove(float deltaTime);
    static void UpdateLegs(Movement& movement, float part);
    void End(Movement& movement);

    Match3Game& game;
    Slots allSlotsList_;              // in the order of travel
    std::vector<Movement> moveList_;  // one from each; the last one leads back to the beginning
    Lock globalLock_;
    int movesCountWhenTookAction_ = 0;
    float movingTime_ = 0, travel_ = 0;
    bool isMoving_ = false;
    engine::Color color_, colorWhenStartMove_;
};

}  // namespace QzMatch3
