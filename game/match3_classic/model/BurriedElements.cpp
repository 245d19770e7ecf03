#include "game/match3_classic/model/BurriedElements.h"

#include "game/match3_classic/actions/CollectBurriedElementAction.h"

namespace QzMatch3 {

constexpr ChipTypeDef burried{ChipType::BurriedElement};

void BurriedElements::Init(Match3Game& game, const LevelDefinition& level) {
    game_ = &game;
    for (const auto& element : level.burriedElements.elements) {
        const auto* cell = level.GetSlot(element.position);
        Slot* slot = game.GetSlot(element.position);
        if (cell && slot && cell->isConveyorDirectionSet()) {
            slot->AddComponent(engine::Make<SlotBurriedElement>());
            continue;
        }
        BurriedElementPiece& piece = pieces_.emplace_back(element);
        piece.transform.localPosition = (game.LocalPositionOfCenter(element.position) +
                                         game.LocalPositionOfCenter(element.oppositeCornerPosition())) *
                                        0.5f;
    }
}

/// Some cell over it still has a cover to wear down.
bool BurriedElements::IsBuried(const BurriedElementPiece& piece) const {
    const Slots& all = game_->board->sortedSlotsUpdateList;
    return std::any_of(all.begin(), all.end(), [&](const Slot* slot) {
        return piece.elementDefinition.ContainsPosition(slot->position) && slot->isBlockingBurriedElement() &&
               slot->totalBlockerLevel() > 0;
    });
}

void BurriedElements::DigOut(Slot* slot, IntVector2 explosionCentre) {
    for (size_t i = 0; i < pieces_.size();) {
        if (IsBuried(pieces_[i])) {
            ++i;
            continue;
        }
        const engine::Vec2 place = pieces_[i].transform.localPosition;
        pieces_.erase(pieces_.begin() + int(i));
        game_->board->actionManager.Add<CollectBurriedElementAction>(*game_, place, slot, explosionCentre);
    }
}

void BurriedElements::Update(float deltaTime) {
    DigOut(nullptr, {});
    for (BurriedElementPiece& piece : pieces_) piece.wobbleAnimation.Update(deltaTime, piece.transform);
}
void BurriedElements::WobbleAll() {
    for (BurriedElementPiece& piece : pieces_)
        if (!piece.wobbleAnimation.isActive()) piece.wobbleAnimation.Init(ChipWobbleSettings());
}

bool BurriedElements::ContainsPosition(IntVector2 position) const {
    return std::any_of(pieces_.begin(), pieces_.end(),
                       [&](const auto& piece) { return piece.elementDefinition.ContainsPosition(position); });
}
bool BurriedElements::IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const {
    return kind.chipType == ChipType::BurriedElement && slot.isBlockingBurriedElement() &&
           slot.totalBlockerLevel() > 0 && ContainsPosition(slot.position);
}
void BurriedElements::AddToGoalsAtStart(Match3Goals& goals) const {
    goals.GetChipTypeCounter(burried).countAtStart += int(pieces_.size());
}

// --- on a belt ---

void SlotBurriedElement::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }
void SlotBurriedElement::AddToGoalsAtStart(Match3Goals& goals) { ++goals.GetChipTypeCounter(burried).countAtStart; }
SlotDestroyResolution SlotBurriedElement::OnDestroySlotComponent(SlotDestroyParams& params) {
    if (slot->isBlockingBurriedElement()) return {};
    Slot& from = *slot;
    RemoveFromGame();
    from.game.board->actionManager.Add<CollectBurriedElementAction>(from.game, transform.localPosition, &from,
                                                                    params.explosionCentre);
    return {.isDestroyed = true};
}

}  // namespace QzMatch3
