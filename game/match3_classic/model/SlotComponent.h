#pragma once
#include "engine/core/Ref.h"
#include "game/match3_classic/model/Flags.h"
#include "game/match3_classic/model/SlotComponentBehavoiour.h"
#include "game/match3_classic/model/SlotDestroyParams.h"
#include "game/match3_classic/model/WobbleAnimation.h"

namespace QzMatch3 {

struct ChipTypeDef;
class SlotComponent;
class SlotComponentLock;
class Match3Game;
class Match3Goals;

struct SlotStartMoveParams {
    Slot* fromSlot = nullptr;
    Slot* toSlot = nullptr;
    SlotComponent* slotComponent = nullptr;
};
struct MoveContentsToSlotParams {
    bool isFromPortal = false;
};

/// What is to be seen of a piece, for whoever draws it.
struct PieceLook {
    ChipType kind = ChipType::Unknown;  // nothing
    ItemColor color = ItemColor::Unknown;
    int level = 0;       // layers that are left
    bool isNet = false;  // which goals take for a box
};

/// Whatever occupies a slot: a chip, a blocker, a cover, a wall. It says what is true for it and what happens when it
/// is hit; the slot asks. A view holds a reference to it, which reads as none once it has left the game.
class SlotComponent : public engine::Managed {
public:
    using enum Flag;

    Slot* slot = nullptr;               // none while it is in no slot
    Slot* lastConnectedSlot = nullptr;  // stays known
    bool isRemovedFromGame = false;
    TransformBehaviour transform;

    // --- what it is ---
    virtual int sortingOrder() const { return 0; }  // higher ones lie on top
    virtual Flags flags() const { return {}; }
    virtual int blockerLevel() const { return 0; }  // hits that it still takes
    virtual PieceLook look() const { return {}; }
    virtual int64_t lastMoveFrameIndex() const { return 0; }
    virtual float lastMoveTime() const { return 0; }
    virtual bool IsAvailableForDiscoBombSuspended(bool replaceWithBombs) const { return false; }
    virtual bool IsCompatibleWithPickupGoal(const ChipTypeDef& kind) const { return false; }
    virtual bool isMarkedByPlainHit() const { return false; }  // a hit that is no blast does something to it now
    virtual void AddToGoalsAtStart(Match3Goals& goals) {}

    // --- what happens to it ---
    virtual SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) { return {}; }
    virtual SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) {
        return {};
    }
    virtual void Wobble(const WobbleAnimation::Settings& settings) {}
    virtual void OnUpdate(float deltaTime) {}
    virtual void OnAddedToSlot(Slot& slot) {}
    virtual void OnRemovedFromSlot(Slot& slot) {}
    virtual void OnMovedBySlotGravity(Slot& fromSlot, Slot& toSlot, MoveContentsToSlotParams params) {}
    virtual void OnCreatedBySlot(Slot& toSlot) {}
    // something in the same slot
    virtual void OnSlotComponentMadeAStartMove(const SlotStartMoveParams& params) {}
    virtual void OnSlotComponentMadeATransformChange(SlotComponent& component) {}

    bool Is(Flag flag) const { return flags().Has(flag); }
    void RemoveFromSlot();
    void RemoveFromGame();

    // --- the parts of its view, while somebody looks ---
    void Add(const engine::Ref<SlotComponentBehavoiour>& behaviour);
    template <class T> engine::Ref<T> GetComponentBehaviour() const {
        for (const auto& behaviour : viewBehaviours_)
            if (engine::Ref<T> found = behaviour.template As<T>()) return found;
        return {};
    }

    void AddLock(SlotComponentLock& lock);  // once
    void RemoveLock(SlotComponentLock& lock);
    bool isRemoveFromGameDestroySuspended() const;

    // --- the game itself calls none of these ---
    bool isBlockingDirection(IntVector2 direction) const;

protected:
    bool isDestroySuspendedByLock() const;
    Match3Game& game() const;  // of the last slot

private:
    std::vector<engine::Ref<SlotComponentBehavoiour>> viewBehaviours_;
    engine::RecycledList<SlotComponentLock*> slotComponentLocks_;
};

/// The walls among the flags that are in the way of a step.
constexpr Flags WallsTowards(IntVector2 direction) {
    return If(direction.x == -1, Flag::isBlockingLeft) | If(direction.x == 1, Flag::isBlockingRight) |
           If(direction.y == -1, Flag::isBlockingDown) | If(direction.y == 1, Flag::isBlockingUp);
}

/// A wall on one side of a slot.
class WallBlocker : public SlotComponent {
public:
    explicit WallBlocker(IntVector2 blockDirection) : blockDirection(blockDirection) {}
    const IntVector2 blockDirection;
    Flags flags() const override { return isMovingWithConveyor | WallsTowards(blockDirection); }
};

}  // namespace QzMatch3
