#pragma once
#include "game/match3_classic/input/LightingBolt.h"
#include "game/match3_classic/model/BoardAction.h"
#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

/// A match that came by itself is held for a moment, with a preview's bolts between its chips.
class DestroyMatchingIslandAction : public BoardTimeAction {
public:
    /// What is destroyed as one match.
    struct InitArguments {
        Slots allSlots;
        SlotDestroyParams slotDestroyParams;
        Slot* slotWherePowerupIsCreated = nullptr;
        ChipType powerupToCreate = ChipType::Unknown;
        BoltCollection boltCollection;  // of its preview
        int matchComboIndex = 0;
    };
    DestroyMatchingIslandAction(Match3Game& game, InitArguments arguments);

protected:
    virtual Routine Show();
    InitArguments initArguments;

private:
    Routine Play() override;
};

}  // namespace QzMatch3
