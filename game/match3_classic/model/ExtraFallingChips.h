#pragma once
#include <vector>

#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

class Chip;
class Slot;

/// Decides when a generator may bring in a further falling pickup: one for each of its tag that was rescued, in the
/// order and not before the moves that the level asks for.
class ExtraFallingChips {
public:
    ExtraFallingChips() = default;
    explicit ExtraFallingChips(ExtraFallingElements setup) : setup(std::move(setup)) {}
    ExtraFallingElements setup;

    bool ShouldGenerateExtraFallingChip(const Slot& slot) const;
    void OnExtraFallingChipGenerated(const Slot& slot);
    void OnFallingElementPickup(const Chip& chip);

    int generatedFallingChips() const { return int(createdList_.size()); }
    int GeneratedFallingChipsForTag(int tag) const;
    int PickedUpChipsForTag(int tag) const;
    /// How many chips that generator had made when it made its last one; -1 before its first.
    int LastSlotCreatedChipsNum(const Slot& slot) const;

private:
    struct FallingChipCreation {
        const Slot* slot;
        int slotCreatedChipsNum;
        int chipTag;
    };
    struct FallingChipPickup {
        int chipTag;
    };
    std::vector<FallingChipCreation> createdList_;
    std::vector<FallingChipPickup> pickedUpList_;
};

}  // namespace QzMatch3
