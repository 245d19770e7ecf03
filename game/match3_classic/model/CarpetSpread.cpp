/*
 * Tracks which slots have carpet and which bare ones can still get it. Init builds the table from
 * the level and the pieces already on the board, so those must be in place first. Later carpet
 * comes through AddCarpetFromGame, which also reports the pickup for the carpet goal.
 */
#include "game/match3_classic/model/CarpetSpread.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/model/GrowingElementChip.h"
#include "game/match3_classic/model/MagicHat.h"

namespace QzMatch3 {

namespace {
/// What never leaves its slot, where no carpet gets past it.
bool IsTakenForEver(const Slot& slot) {
    const auto* hat = slot.GetSlotComponent<MagicHatBomb>();
    return slot.GetSlotComponent<GrowingElementChip>() || slot.GetSlotComponent<MagicHat>() ||
           (hat && !hat->hasBombsCount()) || slot.GetSlotComponent<EmptyConveyorSpace>();
}
}  // namespace

void CarpetSpread::Init(Match3Game& game, const LevelDefinition& level) {
    game_ = &game;
    // Slots that the loop passes over keep both flags false, so they do not count as bare.
    slots_.assign(game.board->slots.size(), {});
    for (const auto& cell : level.slots) {
        if (cell.isConveyorDirectionSet()) continue;
        const Slot* slot = game.GetSlot(cell.position);
        if (cell.hasCarpet)
            AddCarpetToSlot(cell.position);
        else if (cell.slotType == SlotType::PlayingSpace && slot && !IsTakenForEver(*slot))
            slots_[size_t(game.board->Index(cell.position))].isCarpetPossible = true;
    }
}

CarpetSpread::SlotData CarpetSpread::DataAt(IntVector2 position) const {
    // An empty table answers before game_ is touched, which is null until Init.
    if (slots_.empty() || game_->board->IsOutOfBoard(position)) return {};
    return slots_[size_t(game_->board->Index(position))];
}

void CarpetSpread::AddCarpetToSlot(IntVector2 position) {
    // The old value decides, so a slot that has carpet already is not counted twice.
    if (!std::exchange(slots_[size_t(game_->board->Index(position))].hasCarpet, true)) ++slotsWithCarpet_;
}

void CarpetSpread::AddCarpetFromGame(IntVector2 position) {
    if (!DataAt(position).isBare()) return;
    slots_[size_t(game_->board->Index(position))].hasCarpet = true;
    game_->OnPickupGoal({game_->goals.GetActiveGoal({ChipType::Carpet})});
}

void CarpetSpread::AddToGoalsAtStart(Match3Goals& goals) const {
    // With no carpet at the start the goal gets nothing, however much bare floor there is.
    if (!isCarpetPossible()) return;
    goals.GetChipTypeCounter({ChipType::Carpet}).countAtStart += int(std::ranges::count_if(slots_, &SlotData::isBare));
}

}  // namespace QzMatch3
