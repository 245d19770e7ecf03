/*
 * Keeps a log of extra pieces generated and one of pieces picked up, and decides from their counts
 * whether another is due. Whoever acts on a yes must call OnExtraFallingChipGenerated, or the same
 * list entry stays next.
 */
#include "game/match3_classic/model/ExtraFallingChips.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

int ExtraFallingChips::GeneratedFallingChipsForTag(int tag) const {
    return int(std::ranges::count(createdList_, tag, &FallingChipCreation::chipTag));
}
int ExtraFallingChips::PickedUpChipsForTag(int tag) const {
    return int(std::ranges::count(pickedUpList_, tag, &FallingChipPickup::chipTag));
}
int ExtraFallingChips::LastSlotCreatedChipsNum(const Slot& slot) const {
    int last = -1;
    for (const FallingChipCreation& creation : createdList_)
        if (creation.slot == &slot) last = std::max(last, creation.slotCreatedChipsNum);
    return last;
}

bool ExtraFallingChips::ShouldGenerateExtraFallingChip(const Slot& slot) const {
    const int tag = slot.generatorSettings.chipTag;
    if (GeneratedFallingChipsForTag(tag) >= PickedUpChipsForTag(tag)) return false;
    if (generatedFallingChips() >= int(setup.fallingElementsList.size())) return false;
    // Pickups are compared by tag, but the list is shared: after two pieces of whatever tags,
    // entry 2 is next.
    const auto& next = setup.fallingElementsList[size_t(generatedFallingChips())];
    // Before a slot's first extra piece the last count is -1, so a slot with 0 created chips
    // already has a distance of 1.
    return slot.game.board->userMovesCount >= next.minMovesBeforeActive &&
           slot.createdChips - LastSlotCreatedChipsNum(slot) >= next.minCreatedChipsBeforeReactivate;
}
void ExtraFallingChips::OnExtraFallingChipGenerated(const Slot& slot) {
    createdList_.push_back({&slot, slot.createdChips, slot.generatorSettings.chipTag});
}
void ExtraFallingChips::OnFallingElementPickup(const Chip& chip) { pickedUpList_.push_back({chip.chipTag}); }

}  // namespace QzMatch3
