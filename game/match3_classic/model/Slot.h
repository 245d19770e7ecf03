#pragma once
#include "engine/core/RecycledList.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/match3_classic/model/LightSlotComponent.h"
#include "game/match3_classic/model/Lock.h"
#include "game/match3_classic/model/PositionIntegrator.h"
#include "game/match3_classic/model/SlotComponent.h"

namespace QzMatch3 {

class Chip;

/// Where the pieces of a slot are drawn to.
class Gravity {
public:
    /// Sideways, and then on in a direction of force: a slide around what is in the way.
    struct SandflowDirection {
        IntVector2 direction, offset, forceDirection;
    };

    Gravity() = default;
    explicit Gravity(const LevelDefinition::GravitySettings& settings);

    bool up = false, down = false, left = false, right = false;
    std::vector<IntVector2> forceDirections;  // the first one is the main direction
    std::vector<IntVector2> orthoDirections;
    std::vector<SandflowDirection> sandflowDirections;
    IntVector2 MainDirection() const { return forceDirections.empty() ? IntVector2::zero : forceDirections[0]; }

    /// The nearest slots beyond a gap.
    Slots FindSlotsToWhichCanJumpTo(const Slot& origin) const;
};

/// The way that a new piece will fall.
struct StatsToBottom {
    Slots pathSlots;
    int totalDepth = 0;  // of these, above the first chip that rests
    int movingChips = 0;
    Chip* firstChipBelow = nullptr;

    void TryAddChip(Chip* chip) { firstChipBelow = firstChipBelow ? firstChipBelow : chip; }
    Slot* GetPathSlot(int index) const;  // the nearest there is; null of no way at all
    /// Those that fall already take the lowest places.
    Slot* landingSlot() const { return GetPathSlot(totalDepth - movingChips - 1); }
};

enum class MoveToSlotType { Gravity, Sandflow, Portal, Jump };
struct MoveToSlot {
    MoveToSlotType type;
    Slot* slot;
};

/// One cell of a board with the stack of what lies in it. It answers every question of the rules from what lies in it
/// and from the locks on it, anew each time. Slots live as long as their board and never move.
class Slot {
public:
    Slot(Match3Game& game, const LevelDefinition::SlotDefinition& definition);
    Slot(const Slot&) = delete;
    ~Slot();

    Match3Game& game;
    const IntVector2 position;

    // --- what the level says ---
    const Gravity gravity;
    const LevelDefinition::GeneratorSettings generatorSettings;
    const bool canGenerateChip, isExitForFallingChip;
    const GeneratorSlotSettings* generatorSlotSettings = nullptr;
    const GeneratorSetup* generatorSetup = nullptr;

    // --- what lies in it ---
    using Stack = engine::RecycledList<engine::Ref<SlotComponent>>;
    const Stack& components() const { return components_; }  // the topmost first
    void AddComponent(engine::Ref<SlotComponent> component);
    void RemoveComponent(SlotComponent& component);
    template <class T> T* GetSlotComponent() const {  // the topmost of that class, or null
        for (const auto& component : components_)
            if (T* found = dynamic_cast<T*>(component.operator->())) return found;
        return nullptr;
    }
    Chip* chip() const { return chip_; }
    /// Exchanges the chips of two slots; either may have none.
    static void SwitchChips(Slot* a, Slot* b, bool changePosition);

    // --- what is true for it ---
    Flags ComponentFlags() const;
    Flags LockFlags() const;
    bool Is(Flag flag) const { return (ComponentFlags() | LockFlags()).Has(flag); }

    bool isSlotMatchingSuspended() const { return Is(Flag::isSlotMatchingSuspended); }
    bool isSlotGravitySuspended() const { return Is(Flag::isSlotGravitySuspended); }
    bool isSlotGravitySuspendedByComponent() const { return ComponentFlags().Has(Flag::isSlotGravitySuspended); }
    bool isSlotGravitySuspendedByComponentOtherThan(const SlotComponent* excluded) const;
    bool isSlotSwapSuspended() const {
        return (ComponentFlags() | LockFlags())
            .HasAny(Flag::isSlotSwapSuspended | Flag::isSlotMatchingSuspended | Flag::isSlotGravitySuspended);
    }
    bool isTapToActivateSuspended() const {
        return (ComponentFlags() | LockFlags()).HasAny(Flag::isSlotMatchingSuspended | Flag::isSlotGravitySuspended);
    }
    bool isSlotTouchingSuspended() const {
        return (ComponentFlags() | LockFlags()).HasAny(Flag::isSlotTouchingSuspended | Flag::isSlotTapSuspended);
    }
    bool isSlotSwipingSuspended() const { return LockFlags().Has(Flag::isSlotSwipeSuspended); }
    bool isSlotSwipingSuspendedForSlot(const Slot& other) const;
    bool isDestroySuspended() const { return LockFlags().Has(Flag::isDestroySuspended); }
    bool isChipGravitySuspended() const { return LockFlags().Has(Flag::isChipGravitySuspended); }
    bool isChipGeneratorSuspended() const { return LockFlags().Has(Flag::isChipGeneratorSuspended); }
    bool isLockedForDiscoBomb() const { return LockFlags().Has(Flag::isAvailableForDiscoBombSuspended); }
    bool isAttachGrowingElementSuspended() const { return Is(Flag::isAttachGrowingElementSuspended); }
    bool isPowerupReplacementSuspended() const { return Is(Flag::isPowerupReplacementSuspended); }
    bool isMoveIntoSlotSuspended() const {
        return ComponentFlags().Has(Flag::isMoveIntoSlotSuspended) || LockFlags().Has(Flag::isSlotGravitySuspended);
    }
    bool isBlockForGravity() const;  // something else than a resting chip holds the slot
    bool isPreventingOtherChipsToFallIntoSlot() const { return Is(Flag::isPreventingOtherChipsToFallIntoSlot); }
    bool isEmpty() const { return !isPreventingOtherChipsToFallIntoSlot(); }
    bool isPreventingGravity() const { return Is(Flag::isPreventingGravity); }
    bool isMoving() const { return Is(Flag::isMoving); }
    bool isPlaceBubbleSuspended() const { return Is(Flag::isPlaceBubbleSuspended); }
    bool isDestroyedByMatchingNextTo() const { return Is(Flag::isDestroyedByMatchingNextTo); }
    bool isMovingElementRequired() const { return Is(Flag::isMovingElementRequired); }
    bool isBlockingBurriedElement() const { return Is(Flag::isBlockingBurriedElement); }
    bool isBlockingCarpetSpread() const { return Is(Flag::isBlockingCarpetSpread); }
    bool isCreatePowerupWithThisSlotSuspended() const { return Is(Flag::isCreatePowerupWithThisSlotSuspended); }
    bool isMoveByConveyorSuspended() const;
    bool hasCarpet() const;
    bool canCarpetSpreadFromHere() const { return hasCarpet() && !isBlockingCarpetSpread(); }
    bool canBeTappedToActivate() const;
    bool CanAcceptFallingChip() const;
    bool CanAttachGrowingElement() const;
    bool CanParticipateInDiscoBombAffectedArea(ItemColor color, bool replaceWithBombs) const;
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& kind) const;

    int totalBlockerLevel() const;
    int totalBlockerLevelForFalling() const;  // of what holds chips
    int maxBlockerLevel() const;
    float lastMoveTime() const;  // of its chip
    int64_t lastMoveFrameIndex() const;

    // --- where it stands ---
    const Slots& neigbourSlots() const { return neighbours_; }  // left, below, above, right
    engine::Vec2 localPositionOfCenter() const;
    engine::Vec2 normalizedPositionWithinBoard() const;
    bool isBackgroundPatternActive() const { return (position.x + position.y) % 2 == 0; }
    bool IsBlockingPath(IntVector2 direction) const { return ComponentFlags().HasAny(WallsTowards(direction)); }
    bool IsBlockingPassTo(const Slot& to) const { return IsBlockingPath(to.position - position); }
    bool isSwipeSuspendedTo(const Slot& other) const {
        return IsBlockingPassTo(other) || other.IsBlockingPassTo(*this);
    }
    static bool IsPathBlockedBetween(const Slot* origin, const Slot* destination) {
        return !origin || !destination || origin->isSwipeSuspendedTo(*destination);
    }
    /// Cells that are missing have no walls.
    static bool IsWallBetween(const Match3Game& game, IntVector2 originPos, IntVector2 destinationPos);
    static bool HasNeighboursAffectedByMatchingSlots(const Slots& matchingSlots);

    // --- locks ---
    void AddLock(Lock& lock);
    void RemoveLock(Lock& lock) { std::erase(slotLocks_, &lock); }
    int LockCount() const { return int(slotLocks_.size()); }
    int IsAboutToBeDestroyedLocksCount() const;
    void AddSetLock(SetLock& lock);
    void RemoveSetLock(SetLock& lock) { std::erase(setSlotLocks_, &lock); }

    // --- destruction ---
    void OnDestroySlot(SlotDestroyParams& params);
    void OnDestroySlot(SlotDestroyParams&& params) { OnDestroySlot(params); }
    void OnDestroyNeighbourSlot(Slot& slotBeingDestroyed, SlotDestroyParams& params);

    // --- gravity ---
    Slots portalDestinationSlots, jumpOriginSlots, jumpDestinationSlots, incomingGravitySlots;
    int maxDistanceToEnd = 0;  // the longest way that a piece can take from here
    /// Where its contents may go, the best first; `onlyFree` leaves out what is full now.
    const std::vector<MoveToSlot>& allMoveToSlots(bool onlyFree = false);
    /// Moves the contents on, or makes a new piece, if it can.
    void ApplySlotGravity();
    void MoveContentsToSlotByGravity(Slot& nextSlot, MoveContentsToSlotParams params);
    Slot* NextSlotToPushToWithoutSandflow();
    /// A piece can still arrive here by itself.
    bool isReacheableByGeneratorOrChip() const;
    static Chip* FirstReacheableChip(const Slot* slot);
    // once, when the board stands
    void FillIncomingGravitySlots();
    void SetMaxDistanceToEnd();
    void FindNeighbours();

    // --- new pieces ---
    int createdChips = 0, generatedFallingElements = 0;
    void GenerateChip();
    bool TryGenerateFallingChip();
    static StatsToBottom GetStatsToBottom(Slot& firstSlot);
    /// The colour that came at least twice in a row, or Unknown.
    ItemColor ColorToIgnore() const;

    // --- what goes on in it ---
    // a push that its contents show; no part of the rules
    engine::Vec2 offsetPosition{0}, prevOffsetPosition{0}, offsetScale{1};
    PositionIntegrator positionIntegrator;
    LightSlotComponent light{*this}, backLight{*this};  // the second lies below what covers the floor
    void OnUpdate(float deltaTime);
    void OnSlotComponentMadeAStartMove(const SlotStartMoveParams& params);
    void OnSlotComponentMadeATransformChange(SlotComponent& component);
    void Wobble(const WobbleAnimation::Settings& settings);
    void AddToGoalsAtStart(Match3Goals& goals);

    // --- the game itself calls none of these ---
    bool isSomethingMoveableByGravityInSlot() const { return Is(Flag::isMovedByGravity); }
    // A lock leaves its slots by itself: see Lock::UnlockAll.
    static void RemoveLocks(Slot* slot, Lock& lock);
    static void RemoveLocks(const Slots& slots, Lock& lock);
    void ClearLocks() { slotLocks_.clear(); }

private:
    ItemColor ColorWithoutReadyMatch();
    int DistanceToEnd(int depth, std::vector<const Slot*>& visited);
    bool CanSlide(const Gravity::SandflowDirection& flow) const;

    Stack components_;
    Chip* chip_ = nullptr;
    engine::RecycledList<Lock*> slotLocks_;
    engine::RecycledList<SetLock*> setSlotLocks_;
    Slots neighbours_;
    const Slot* cameFrom_ = nullptr;  // its piece does not go back there: it would go to and fro for ever
    std::vector<MoveToSlot> moves_;
    std::vector<ItemColor> selectedColors_;  // of the last ten chips that it made
    int forcedColors_ = 0;                   // so many in a row had no other to choose from
    bool isMaxDistanceToEndSet_ = false;
};

}  // namespace QzMatch3
