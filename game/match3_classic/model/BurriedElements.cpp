/*
 * Tracks what is buried under the board and hands it to a CollectBurriedElementAction once it lies
 * open. A piece in the list has a fixed place, may span several slots, and is collected when none
 * of them covers it any more. A slate that goes asks the pieces at once, with the slot and the
 * hit; Update asks them again in every step. A piece on a belt is a component of its slot instead
 * and is dug up by a hit there.
 */
#include "game/match3_classic/model/BurriedElements.h"

#include "game/match3_classic/actions/CollectBurriedElementAction.h"
#include "game/match3_classic/game/SlotPieces.h"

namespace QzMatch3 {

constexpr ChipTypeDef burried{ChipType::BurriedElement};

const BurriedElementPiece::Settings& BurriedElementPiece::settings() {
    static SettingsPart<Settings> settings{&Match3Settings::burriedElementPieceSettings};
    return *settings;
}
bool BurriedElementPiece::IsSlotBlocking(const Slot* slot) {
    // The flag alone isn't enough: a blocker worn down to level 0 no longer covers.
    return slot && slot->isBlockingBurriedElement() && slot->totalBlockerLevel() > 0;
}

BurriedElementPiece::BurriedElementPiece(Match3Game& game, BurriedElements& owner,
                                         const LevelDefinition::BurriedElement& definition)
    : elementDefinition(definition), game_(game), burriedElements_(owner) {
    transform.SetColor(settings().colorWhenBurried);
    // The middle between the two corners' centres: corners (2, 3) and (3, 4) put it at (2.5, 3.5),
    // counted in slots.
    transform.localPosition = glm::mix(game.LocalPositionOfCenter(definition.position),
                                       game.LocalPositionOfCenter(definition.oppositeCornerPosition()), 0.5f);
}

bool BurriedElementPiece::isCovered() const {
    const IntVector2 corner = elementDefinition.position, opposite = elementDefinition.oppositeCornerPosition();
    // The opposite corner may lie on either side, hence min and max: (4, 2) and (3, 4) give
    // columns 3 to 4 and rows 2 to 4, six slots. One covered slot is enough; a missing one covers
    // nothing.
    for (int x = std::min(corner.x, opposite.x); x <= std::max(corner.x, opposite.x); ++x)
        for (int y = std::min(corner.y, opposite.y); y <= std::max(corner.y, opposite.y); ++y)
            if (IsSlotBlocking(game_.GetSlot({x, y}))) return true;
    return false;
}

bool BurriedElementPiece::IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const {
    // Only a slot that still covers the piece serves the goal; hitting a bare one would bring it
    // no nearer.
    return kind.chipType == ChipType::BurriedElement && ContainsPosition(slot.position) && IsSlotBlocking(&slot);
}

void BurriedElementPiece::Wobble(const WobbleAnimation::Settings& settings) {
    // A wobble under way runs on and isn't restarted.
    if (!wobbleAnimation_.isActive()) wobbleAnimation_.Init(settings);
}

void BurriedElementPiece::Update(float deltaTime) {
    wobbleAnimation_.Update(deltaTime, transform);
    // Snow, rocks and bubbles go without telling the pieces, so each step looks again. There is no
    // slot to lock then, and the explosion's centre is zero.
    OnSlateDestroyed(nullptr, nullptr);
}

void BurriedElementPiece::OnSlateDestroyed(Slot* slot, const SlotDestroyParams* params) {
    if (isCovered()) return;
    const CollectBurriedElementAction::CollectGoalParams dug{
        .burriedElementDefinition = elementDefinition,
        .place = transform.localPosition,
        .slotToLock = slot,
        .explosionCentre = params ? params->explosionCentre : IntVector2::zero};
    // RemoveFromElements destroys this piece. What is needed afterwards must be in locals by then,
    // and no member may be touched after it.
    Match3Game& game = game_;
    RemoveFromElements();
    game.board->actionManager.Add<CollectBurriedElementAction>(game, dug);
}

void BurriedElementPiece::RemoveFromElements() { burriedElements_.Remove(*this); }

// --- all of them ---

void BurriedElements::Init(Match3Game& game, const LevelDefinition& level,
                           const LevelDefinition::ConveyorBelts& belts) {
    for (const auto& element : level.burriedElements.elements) {
        Slot* slot = game.GetSlot(element.position);
        // A belt moves what is in its slots, so the piece becomes part of the slot there.
        // Elsewhere, or with no slot at its position, it goes into the list.
        if (slot && belts.IsPartOfConveyor(element.position))
            SlotPieces::AddBurriedElementSlot(*slot);
        else
            elementPieces_.emplace_back(game, *this, element);
    }
}

// A piece may leave the list while it is asked.
void BurriedElements::Update(float deltaTime) {
    // The step to the next node comes before the call, since erasing a list node leaves iterators
    // to the others valid.
    for (auto next = elementPieces_.begin(); next != elementPieces_.end();) next++->Update(deltaTime);
}
void BurriedElements::OnSlateDestroyed(Slot& slot, const SlotDestroyParams& params) {
    for (auto next = elementPieces_.begin(); next != elementPieces_.end();) next++->OnSlateDestroyed(&slot, &params);
}
void BurriedElements::Remove(const BurriedElementPiece& piece) {
    // Compares addresses, so just this one piece goes, even if another has an equal definition.
    elementPieces_.remove_if([&](const BurriedElementPiece& one) { return &one == &piece; });
}

void BurriedElements::WobbleAll() {
    for (BurriedElementPiece& piece : elementPieces_) piece.Wobble(ChipWobbleSettings());
}

bool BurriedElements::ContainsPosition(IntVector2 position) const {
    return std::ranges::any_of(elementPieces_, [&](const auto& piece) { return piece.ContainsPosition(position); });
}
bool BurriedElements::IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const {
    return std::ranges::any_of(elementPieces_,
                               [&](const auto& piece) { return piece.IsCompatibleWithPickupGoal(slot, kind); });
}
void BurriedElements::AddToGoalsAtStart(Match3Goals& goals) const {
    // One for each piece, however many slots it spans; those on belts add themselves.
    goals.GetChipTypeCounter(burried).countAtStart += int(elementPieces_.size());
}

// --- on a belt ---

void SlotBurriedElement::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }
void SlotBurriedElement::AddToGoalsAtStart(Match3Goals& goals) { ++goals.GetChipTypeCounter(burried).countAtStart; }
SlotDestroyResolution SlotBurriedElement::OnDestroySlotComponent(SlotDestroyParams& params) {
    // While something in the slot still covers it, the hit leaves it buried and reports nothing
    // destroyed.
    if (slot->isBlockingBurriedElement()) return {};
    // Kept from before the removal, since the slot is still needed for the lock and to reach the
    // board.
    Slot& from = *slot;
    RemoveFromGame();
    const CollectBurriedElementAction::CollectGoalParams dug{.place = transform.localPosition,
                                                             .slotToLock = &from,
                                                             .explosionCentre = params.explosionCentre,
                                                             .destroyParams = &params};
    from.game.board->actionManager.Add<CollectBurriedElementAction>(from.game, dug);
    return {.isDestroyed = true};
}

}  // namespace QzMatch3
