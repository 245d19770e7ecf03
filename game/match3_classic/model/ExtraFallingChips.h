#pragma once
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

class Chip;
class Slot;

/// Decides when a generator may bring in a further falling pickup. (To come.)
class ExtraFallingChips {
public:
    ExtraFallingElements setup;
    bool ShouldGenerateExtraFallingChip(const Slot& slot) const { return false; }
    void OnExtraFallingChipGenerated(const Slot& slot) {}
    void OnFallingElementPickup(const Chip& chip) {}
};

}  // namespace QzMatch3
