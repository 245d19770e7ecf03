/*
 * Places monsters on the board, feeds them chips of their colour and counts each full one for its
 * goal. Init creates the pieces and must run before AddToGoalsAtStart, which counts them.
 * GetPieceThatNeedsFeeding picks a monster, OnStartCollectAnimation reserves a bite, and
 * OnCollected books the chip when it arrives.
 */
#include "game/match3_classic/model/MonsterElements.h"

#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/game/PieceFactories.h"

namespace QzMatch3 {

void MonsterElements::Init(Match3Game& game, const LevelDefinition& level) {
    for (const auto& element : level.monsterElements.elements) {
        MonsterElementPieces& piece = pieces.emplace_back(element);
        // The midpoint of two opposite corner cells is the centre of the monster.
        piece.transform.localPosition = (game.LocalPositionOfCenter(element.position) +
                                         game.LocalPositionOfCenter(element.oppositeCornerPosition())) *
                                        0.5f;
        // Cells run right and towards lower y: size 2 by 2 at (3, 5) covers (3, 5), (3, 4), (4, 5)
        // and (4, 4). Places without a slot are passed over.
        for (int x = 0; x < element.size.x; ++x)
            for (int y = 0; y < element.size.y; ++y)
                if (Slot* slot = game.GetSlot(element.position + IntVector2{x, -y})) {
                    piece.slotComponents.push_back(engine::Make<MonsterElementSlotComponent>());
                    slot->AddComponent(piece.slotComponents.back());
                }
    }
}

void MonsterElements::MonsterElementPieces::OnCollected(Match3Game& game) {
    // A chip that arrives after the monster is full changes nothing, so the goal is counted once.
    // With three to collect, the first two only show particles and the third goes on to the goal.
    if (isCollected()) return;
    ++collectedCount;
    game.show.CreateParticles(PositionType::OnDestroyChip, transform.localPosition, ChipType::Chip, element.itemColor);
    if (!isCollected()) return;
    Slots slots;
    for (const auto& component : slotComponents) {
        slots.push_back(component->lastConnectedSlot);
        component->RemoveFromGame();
    }
    // Without a slot there is no place to start the flight from, so the goal is counted directly.
    if (slots.empty()) return game.OnPickupGoal({game.goals.GetActiveGoal(GoalKind())});
    const auto monster =
        PieceFactories::CreateMonsterElementBehaviour(game, transform.localPosition, element.itemColor);
    Effects::CollectGoal({.goal = game.goals.GetActiveGoal(GoalKind()),
                          .moveTransform = monster,
                          .chipSlot = slots.front(),
                          .otherAffectedSlots = slots});
}

MonsterElements::MonsterElementPieces* MonsterElements::GetPieceThatNeedsFeeding(const ChipTypeDef& kind) {
    if (kind.chipType != ChipType::Chip) return nullptr;
    // Chips on their way count too: with three needed, one eaten and three started, the monster is
    // passed over.
    const auto hungry = std::find_if(pieces.begin(), pieces.end(), [&](const MonsterElementPieces& piece) {
        return piece.isMoreChipsRequiredToCollect() && piece.element.itemColor == kind.itemColor;
    });
    return hungry == pieces.end() ? nullptr : &*hungry;
}

bool MonsterElements::IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const {
    // The goal names a monster, but the slot holds its food, so the kind is translated to a chip
    // of that colour.
    return kind.chipType == ChipType::MonsterBlocker && slot.chip() &&
           slot.chip()->IsCompatibleWithPickupGoal({ChipType::Chip, kind.itemColor}) &&
           std::any_of(pieces.begin(), pieces.end(), [&](const auto& piece) {
               return piece.isMoreChipsRequiredToCollect() && piece.element.itemColor == kind.itemColor;
           });
}
void MonsterElements::AddToGoalsAtStart(Match3Goals& goals) const {
    // Each monster adds one, however many chips it eats.
    for (const auto& piece : pieces) ++goals.GetChipTypeCounter(piece.GoalKind()).countAtStart;
}

}  // namespace QzMatch3
