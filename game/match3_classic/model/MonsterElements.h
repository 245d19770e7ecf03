#pragma once
#include <deque>

#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/SlotComponent.h"

namespace QzMatch3 {

/// Monsters that eat chips of their colour. Full, they leave the board and count for their goal.
class MonsterElements {
public:
    struct MonsterElementPieces {
        LevelDefinition::MonsterElement element;
        std::vector<engine::Ref<SlotComponent>> slotComponents;  // one on each of its cells
        int collectedCount = 0;                                  // chips eaten
        int collectedAnimationsStarted = 0;                      // and on their way
        TransformBehaviour transform;

        bool isMoreChipsRequiredToCollect() const {
            return std::max(collectedCount, collectedAnimationsStarted) < element.numberToCollect;
        }
        bool isCollected() const { return collectedCount >= element.numberToCollect; }
        ChipTypeDef GoalKind() const { return {ChipType::MonsterBlocker, element.itemColor}; }
        void OnStartCollectAnimation() { ++collectedAnimationsStarted; }
        void OnCollected(Match3Game& game);
    };
    std::deque<MonsterElementPieces> pieces;

    void Init(Match3Game& game, const LevelDefinition& level);
    /// The first hungry one that eats that kind, or null.
    MonsterElementPieces* GetPieceThatNeedsFeeding(const ChipTypeDef& kind);
    bool IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const;
    void AddToGoalsAtStart(Match3Goals& goals) const;
};

/// A cell that a monster sits on.
class MonsterElementSlotComponent : public SlotComponent {
public:
    int sortingOrder() const override { return 1000; }
    Flags flags() const override {
        return isMoveIntoSlotSuspended | isSlotGravitySuspended | isSlotSwapSuspended |
               isPreventingOtherChipsToFallIntoSlot | isPreventingGravity | isCreatePowerupWithThisSlotSuspended |
               isMovingWithConveyor | isAttachGrowingElementSuspended | isPlaceBubbleSuspended;
    }
};

}  // namespace QzMatch3
