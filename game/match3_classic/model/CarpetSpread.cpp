#include "game/match3_classic/model/CarpetSpread.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

void CarpetSpread::Init(Match3Game& game, const LevelDefinition& level) {
    game_ = &game;
    for (const auto& cell : level.slots) {
        const bool isBelt = cell.isConveyorDirectionSet();
        slots_.push_back(isBelt                                    ? State::Never
                         : cell.hasCarpet                          ? State::Carpet
                         : cell.slotType == SlotType::PlayingSpace ? State::Free
                                                                   : State::Never);
        slotsWithCarpet_ += slots_.back() == State::Carpet;
    }
}

CarpetSpread::State CarpetSpread::StateAt(IntVector2 position) const {
    return slots_.empty() || game_->board->IsOutOfBoard(position) ? State::Never
                                                                  : slots_[size_t(game_->board->Index(position))];
}

void CarpetSpread::AddCarpetFromGame(IntVector2 position) {
    if (StateAt(position) != State::Free) return;
    slots_[size_t(game_->board->Index(position))] = State::Carpet;
    game_->OnPickupGoal({game_->goals.GetActiveGoal({ChipType::Carpet})});
}

void CarpetSpread::AddToGoalsAtStart(Match3Goals& goals) const {
    if (isCarpetPossible())
        goals.GetChipTypeCounter({ChipType::Carpet}).countAtStart +=
            int(std::count(slots_.begin(), slots_.end(), State::Free));
}

}  // namespace QzMatch3
