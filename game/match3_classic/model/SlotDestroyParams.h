#pragma once
#include <memory>
#include <vector>

#include "engine/core/Ref.h"
#include "game/match3_classic/model/Slots.h"
#include "game/shared/match3/ChipType.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

class Chip;
class Slot;
struct SwapParams;

/// One destruction: whoever destroys makes it, and it is handed to everything that is reached, which may add to it.
struct SlotDestroyParams {
    // --- what it comes from ---
    bool isFromTap = false, isFromSwap = false;
    bool isHitByBomb = false;
    ChipType bombType = ChipType::Unknown;  // the powerup that hits
    bool isExplosion = false;
    IntVector2 explosionCentre;
    Slots matchIsland;                       // the slots of a match; its island is reused by the next search
    std::shared_ptr<SwapParams> swapParams;  // of a move
    bool isFromSwapOrTap() const { return isFromSwap || isFromTap; }

    // --- what it does ---
    float activationDelay = 0;    // before a powerup that is hit goes off
    bool isHavingCarpet = false;  // it carries carpet along
    bool isCreatingPowerupFromThisMatch = false;
    bool isBombAllowingNeighbourDestroy = false;  // what stands beside hit slots feels it as beside a match
    bool isNeigbourDestroySuspended = false;      // nothing beside the slots is reached
    bool isFeltBeside() const { return !isHitByBomb || isBombAllowingNeighbourDestroy; }

    // --- what came of it ---
    int goalsCollected = 0;
    bool isRocketStopped = false;
    int chipBlockersDestroyed = 0, chipsDestroyed = 0, scoreAdded = 0;  // in the slot that is being destroyed
    std::vector<engine::Ref<Chip>> chipsAvailableForPowerupCreateAnimation;
    std::vector<const Slot*> slotsWithSuspendCheckNeighbor;

    void AddChipForPowerupCreateAnimation(engine::Ref<Chip> chip) {
        chipsAvailableForPowerupCreateAnimation.push_back(std::move(chip));
    }
    void AddSlotForSuspendedNeighbor(const Slot& slot) {
        if (!IsNeigborDestraySuspended(slot)) slotsWithSuspendCheckNeighbor.push_back(&slot);
    }
    bool IsNeigborDestraySuspended(const Slot& slot) const {
        return std::find(slotsWithSuspendCheckNeighbor.begin(), slotsWithSuspendCheckNeighbor.end(), &slot) !=
               slotsWithSuspendCheckNeighbor.end();
    }
    void StartSlot() { chipBlockersDestroyed = chipsDestroyed = scoreAdded = 0; }
    void EndSlot() { StartSlot(); }
};

/// How something takes a hit.
struct SlotDestroyResolution {
    bool isDestroyed = false;      // it is gone, or has lost a layer
    bool stopPropagation = false;  // what lies below it is spared
    bool isNeigbourDestroySuspended = false;
    bool isNeigbourDestroySuspendedForThisChipOnly = false;
};

}  // namespace QzMatch3
