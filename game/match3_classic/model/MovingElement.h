#pragma once
#include "game/match3_classic/model/ChipMotion.h"
#include "game/match3_classic/model/SlotComponent.h"

namespace QzMatch3 {

/// An empty place that falls like a piece: what an empty basket rides on. It goes when nothing rides on it any more.
class MovingElement : public SlotComponent {
public:
    int sortingOrder() const override { return 10; }
    Flags flags() const override {
        return isMovingWithConveyor | isMovedByGravity | isPreventingOtherChipsToFallIntoSlot | motion_.flags();
    }
    const PieceMotion& motion() const { return motion_; }
    int64_t lastMoveFrameIndex() const override { return motion_.lastMoveFrameIndex(); }
    float lastMoveTime() const override { return motion_.lastMoveTime(); }
    void OnAddedToSlot(Slot& slot) override;
    void OnUpdate(float deltaTime) override;
    void OnMovedBySlotGravity(Slot& fromSlot, Slot& toSlot, MoveContentsToSlotParams params) override {
        motion_.OnMovedBySlotGravity(*this, fromSlot, toSlot, params.isFromPortal);
    }
    void OnCreatedBySlot(Slot& toSlot) override { motion_.OnCreatedBySlot(*this, toSlot); }

private:
    PieceMotion motion_;
};

}  // namespace QzMatch3
