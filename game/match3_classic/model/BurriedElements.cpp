#include "game/match3_classic/model/BurriedElements.h"

#include "game/match3_classic/actions/CollectBurriedElementAction.h"

namespace QzMatch3 {

constexpr ChipTypeDef burried{ChipType::BurriedElement};

const BurriedElementPiece::Settings& BurriedElementPiece::settings() {
    static SettingsPart<Settings> settings{&Match3Settings::burriedElementPieceSettings};
    return *settings;
}
bool BurriedElementPiece::IsSlotBlocking(const Slot* slot) {
    return slot && slot->isBlockingBurriedElement() && slot->totalBlockerLevel() > 0;
}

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
        piece.transform.SetColor(BurriedElementPiece::settings().colorWhenBurried);
        piece.transform.localPosition = (game.LocalPositionOfCenter(element.position) +
                                         game.LocalPositionOfCenter(element.oppositeCornerPosition())) *
                                        0.5f;
    }
}

bool BurriedElements::IsBuried(const BurriedElementPiece& piece) const {
    const IntVector2 corner = piece.elementDefinition.position,
                     opposite = piece.elementDefinition.oppositeCornerPosition();
    for (int x = std::min(corner.x, opposite.x); x <= std::max(corner.x, opposite.x); ++x)
        for (int y = std::min(corner.y, opposite.y); y <= std::max(corner.y, opposite.y); ++y)
            if (BurriedElementPiece::IsSlotBlocking(game_->GetSlot({x, y}))) return true;
    return false;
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
    return kind.chipType == ChipType::BurriedElement && BurriedElementPiece::IsSlotBlocking(&slot) &&
           ContainsPosition(slot.position);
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
                                                                    params.explosionCentre, &params);
    return {.isDestroyed = true};
}

}  // namespace QzMatch3
