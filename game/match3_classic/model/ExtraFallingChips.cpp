#include "game/match3_classic/model/ExtraFallingChips.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

bool ExtraFallingChips::ShouldGenerateExtraFallingChip(const Slot& slot) const {
    if (createdList_.size() >= setup.fallingElementsList.size()) return false;
    const int tag = slot.generatorSettings.chipTag;
    const auto created = std::count_if(createdList_.begin(), createdList_.end(),
                                       [&](const FallingChipCreation& c) { return c.chipTag == tag; });
    if (created >= std::count(pickedUpTags_.begin(), pickedUpTags_.end(), tag)) return false;

    int last = -1;  // what this generator had made when it made its last one
    for (const FallingChipCreation& creation : createdList_)
        if (creation.slot == &slot) last = std::max(last, creation.slotCreatedChipsNum);
    const auto& next = setup.fallingElementsList[createdList_.size()];
    return slot.game.board->userMovesCount >= next.minMovesBeforeActive &&
           slot.createdChips - last >= next.minCreatedChipsBeforeReactivate;
}
void ExtraFallingChips::OnExtraFallingChipGenerated(const Slot& slot) {
    createdList_.push_back({&slot, slot.createdChips, slot.generatorSettings.chipTag});
}
void ExtraFallingChips::OnFallingElementPickup(const Chip& chip) { pickedUpTags_.push_back(chip.chipTag); }

}  // namespace QzMatch3
