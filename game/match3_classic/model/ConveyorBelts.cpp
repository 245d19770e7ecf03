#include "game/match3_classic/model/ConveyorBelts.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<ConveyorBeltBoardComponent::Settings> settings{"conveyorBeltSettings"};
}

void EmptyConveyorSpace::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }

// --- the belts of a level ---

std::vector<LevelDefinition::ConveyorBelt> LevelDefinition::GetConveyorBelts() const {
    const auto nextOf = [&](const SlotDefinition* cell) {
        const SlotDefinition* next = GetSlot(cell->position + cell->conveyorDirection);
        return next && next->isConveyorDirectionSet() ? next : nullptr;
    };
    std::vector<ConveyorBelt> belts;
    std::vector<const SlotDefinition*> known;
    const auto isIn = [](const auto& list, const SlotDefinition* cell) {
        return std::find(list.begin(), list.end(), cell) != list.end();
    };
    const auto follow = [&](const SlotDefinition* head) {
        ConveyorBelt belt;
        const SlotDefinition* cell = head;
        for (; cell && !isIn(known, cell); cell = nextOf(cell)) {
            belt.slots.push_back(cell);
            known.push_back(cell);
        }
        belt.isLoop = cell == head;
        if (cell && !belt.isLoop)
            engine::Log::Error("CONVEYOR LIST HAS MULTIPLE ENTRIES");
        else
            belts.push_back(std::move(belt));
    };
    // Those that begin somewhere come first; what is left runs in circles.
    for (const bool isOpen : {true, false})
        for (const SlotDefinition& cell : slots) {
            if (!cell.isConveyorDirectionSet() || isIn(known, &cell)) continue;
            const bool hasPrior = std::any_of(slots.begin(), slots.end(), [&](const SlotDefinition& other) {
                return other.isConveyorDirectionSet() && nextOf(&other) == &cell;
            });
            if (hasPrior != isOpen) follow(&cell);
        }
    return belts;
}

// --- one at work ---

ConveyorBeltBoardComponent::ConveyorBeltBoardComponent(Match3Game& game, LevelDefinition::ConveyorBelt belt)
    : conveyorBeltDef(std::move(belt)), game(game) {
    const auto& cells = conveyorBeltDef.slots;
    for (size_t i = 0; i < cells.size(); ++i)
        moves_.push_back({game.GetSlot(cells[i]->position), game.GetSlot(cells[(i + 1) % cells.size()]->position), {}});
    using enum Flag;
    lock_.flags = isChipGeneratorSuspended | isSlotMatchingSuspended | isDestroySuspended |
                  isAvailableForDiscoBombSuspended | isSlotGravitySuspended;
}

bool ConveyorBeltBoardComponent::isAboutToMove() const {
    return movesCountWhenTookAction_ < game.board->userMovesCount;
}

bool ConveyorBeltBoardComponent::IsMoveConveyorSuspended() const {
    const Match3Board& board = *game.board;
    return std::any_of(moves_.begin(), moves_.end(), [&](const Movement& move) {
        const Slot& slot = *move.fromSlot;
        return board.findMatches.matches().GetIsland(slot.position) || slot.isMoveByConveyorSuspended() ||
               (slot.isEmpty() && slot.isReacheableByGeneratorOrChip()) ||
               std::any_of(slot.components().begin(), slot.components().end(), [&](const auto& component) {
                   return component->lastMoveTime() > 0 && board.currentTime - component->lastMoveTime() <
                                                               settings->minTimeNotMoveBeforeCanStartConveyor;
               });
    });
}

void ConveyorBeltBoardComponent::Update(float deltaTime) {
    if (isMoving_) return UpdateMove(deltaTime);
    if (!game.isConveyorSuspended() && isAboutToMove() && game.board->actionManager.ActionCount() == 0 &&
        !game.board->isAnyConveyorMoveSuspended)
        StartMove();
}

void ConveyorBeltBoardComponent::StartMove() {
    movesCountWhenTookAction_ = game.board->userMovesCount;
    game.board->moveCountWhenConveyorTookAction =
        std::max(game.board->moveCountWhenConveyorTookAction, movesCountWhenTookAction_);
    isMoving_ = true;
    movingTime_ = 0;
    for (Movement& move : moves_) {
        lock_.LockSlot(move.fromSlot);
        move.moveComponents.clear();
        for (const auto& component : move.fromSlot->components())
            if (component->Is(Flag::isMovingWithConveyor)) move.moveComponents.push_back(component);
        for (const auto& component : move.moveComponents) move.fromSlot->RemoveComponent(*component);
    }
    for (const Movement& move : moves_)
        for (const auto& component : move.moveComponents) move.toSlot->AddComponent(component);
    UpdateMove(0);
}

/// Straight on; from the end of an open belt out of the board, and in again at its beginning.
Vec2 ConveyorBeltBoardComponent::PlaceOf(const Movement& move, float time) const {
    const Vec2 from = move.fromSlot->localPositionOfCenter(), to = move.toSlot->localPositionOfCenter();
    if (conveyorBeltDef.isLoop || &move != &moves_.back()) return glm::mix(from, to, travel_);
    const float part = settings->pipeTravelCurve.At(std::min(time / settings->pipeDuration, 1.0f));
    const Vec2 out = conveyorBeltDef.slots.back()->conveyorDirection.ToVector2(),
               in = conveyorBeltDef.slots.front()->conveyorDirection.ToVector2();
    return part < 0.5f ? from + out * part * 2.0f : to - in * (1 - part) * 2.0f;
}

void ConveyorBeltBoardComponent::UpdateMove(float deltaTime) {
    movingTime_ += deltaTime;
    const float time = std::max(movingTime_ - settings->delayBeforeMove, 0.0f);
    travel_ = settings->travelCurve.At(std::min(time / settings->duration, 1.0f));
    for (const Movement& move : moves_)
        for (const auto& component : move.moveComponents) component->transform.localPosition = PlaceOf(move, time);
    if (time < std::max(settings->duration, conveyorBeltDef.isLoop ? 0 : settings->pipeDuration)) return;
    isMoving_ = false;
    travel_ = 0;
    lock_.UnlockAll();
    game.ApplySlotGravityForAllSlots();
}

}  // namespace QzMatch3
