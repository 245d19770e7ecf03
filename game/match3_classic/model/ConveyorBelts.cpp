/*
 * Carries the pieces of a belt one slot on and animates the trip. Update waits for a new player
 * move and an idle board, then StartMove hands the pieces to their next slots at once, under a
 * lock, and draws them where they were. Later updates go to UpdateMove, which changes only what is
 * seen, and End unlocks each target slot as its pieces arrive. When the last movement has ended,
 * gravity is applied to all slots.
 */
#include "game/match3_classic/model/ConveyorBelts.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/game/SlotPieces.h"

namespace QzMatch3 {

using engine::Vec2;
using Belt = ConveyorBeltBoardComponent;

namespace {
SettingsPart<Belt::Settings> tuning{&Match3Settings::conveyorBeltSettings};

float Clamp01(float value) { return glm::clamp(value, 0.f, 1.f); }
// A duration of zero or less counts as finished, which also avoids the division.
float Progress(float time, float duration) { return duration > 0 ? Clamp01(time / duration) : 1; }
}  // namespace

void EmptyConveyorSpace::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }
void ConveyorBeltPlate::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }

Belt::Settings& Belt::settings() { return *tuning; }

Belt::ConveyorBeltBoardComponent(Match3Game& game, LevelDefinition::ConveyorBelt belt)
    : conveyorBeltDef(std::move(belt)), game(game), color_(tuning->colorWhenMoved) {
    for (const auto* cell : conveyorBeltDef.slots) allSlotsList_.push_back(game.GetSlot(cell->position));
    for (Slot* slot : allSlotsList_)
        if (!slot->GetSlotComponent<EmptyConveyorSpace>()) SlotPieces::CreateConveyorBeltPlate(*slot);
    // The modulo closes the ring: with four slots the moves are 0 to 1, 1 to 2, 2 to 3 and 3 to 0.
    // An open belt keeps that last move but gives it legs.
    for (size_t i = 0; i < allSlotsList_.size(); ++i)
        moveList_.push_back({.fromSlot = allSlotsList_[i], .toSlot = allSlotsList_[(i + 1) % allSlotsList_.size()]});
    if (!conveyorBeltDef.isLoop) AddWayBack(moveList_.back());
    using enum Flag;
    globalLock_.flags = isChipGeneratorSuspended | isSlotMatchingSuspended | isDestroySuspended |
                        isAvailableForDiscoBombSuspended | isSlotGravitySuspended;
}

/// Into the pipe, a rest in it, and out of the other one; or one jump.
void Belt::AddWayBack(Movement& movement) {
    const Vec2 last = movement.fromSlot->localPositionOfCenter(), first = movement.toSlot->localPositionOfCenter();
    if (tuning->shouldJump) {
        movement.linearMoves = {{.startPosition = last, .endPosition = first, .isJump = true}};
        movement.durationScale = 3;
        return;
    }
    const Vec2 beyond = game.LocalPositionOfCenter(conveyorBeltDef.lastSegment().exitPosition());
    const Vec2 before =
        game.LocalPositionOfCenter(conveyorBeltDef.firstPosition() - conveyorBeltDef.firstSegment().direction());
    // The legs share the way equally, so the middle one, which starts and ends at the same point,
    // is a pause. They point at this belt's own pipes and so need the belt to stay at its address.
    movement.linearMoves = {
        {.startPosition = last, .endPosition = beyond, .resetVisuallyWhenStart = true},
        {.startPosition = beyond, .endPosition = beyond, .pipe = &entrancePipe},
        {.startPosition = before, .endPosition = first, .resetVisuallyWhenStart = true, .pipe = &exitPipe}};
    movement.durationScale = 2;
}

// --- when it moves ---

bool Belt::needsToActivateConveyor() const { return movesCountWhenTookAction_ < game.board->userMovesCount; }

bool Belt::IsHeldUp() const {
    const auto isBusy = [&](const Slot* slot) {
        // An empty slot holds the belt up only while a piece can still get there; waiting for an
        // unreachable one might never end.
        const bool awaitsAPiece = slot->isEmpty() && slot->isReacheableByGeneratorOrChip();
        return game.board->findMatches.matches().GetIsland(slot->position) || slot->isMoveByConveyorSuspended() ||
               awaitsAPiece;
    };
    return game.isInputActive || std::ranges::any_of(GetSlotsToCheck(), isBusy);
}

bool Belt::IsMoveConveyorSuspended() const {
    const auto hasJustMoved = [&](const engine::Ref<SlotComponent>& component) {
        // With a minimum of 0.4, a piece that last moved at 10.0 still blocks at 10.3 but no
        // longer at 10.5. Times of zero or below do not count as a move.
        return component->lastMoveTime() > 0 &&
               game.board->currentTime - component->lastMoveTime() < tuning->minTimeNotMoveBeforeCanStartConveyor;
    };
    return IsHeldUp() || std::ranges::any_of(GetSlotsToCheck(), [&](const Slot* slot) {
               return std::ranges::any_of(slot->components(), hasJustMoved);
           });
}

void Belt::Update(float deltaTime) {
    if (isMoving_) return UpdateMove(deltaTime);
    if (game.isConveyorSuspended() || !needsToActivateConveyor()) return;
    // Closes a share of the remaining gap: speed 5 and a step of 0.1 give half of it. The clamp
    // keeps a long step from overshooting.
    color_ = engine::Lerp(color_, tuning->colorWhenActive, Clamp01(tuning->colorChangeSpeed * deltaTime));
    Match3Board& board = *game.board;
    if (board.actionManager.ActionCount() > 0 || board.isAnyConveyorMoveSuspended) return;
    // Takes over the whole count, so two moves made while waiting are answered by one carry. It
    // must come before the next statement, which reads it back.
    movesCountWhenTookAction_ = board.userMovesCount;
    board.moveCountWhenConveyorTookAction =
        std::max(board.moveCountWhenConveyorTookAction, lastMoveConveyorTookAction());
    StartMove();
}

void Belt::StartMove() {
    colorWhenStartMove_ = color_;
    isMoving_ = true;
    movingTime_ = 0;
    globalLock_.LockSlots(GetSlotsToLock());
    // Every slot is emptied before any is filled; in a single loop, a piece put into the next slot
    // would be collected again by that slot's movement.
    for (Movement& move : moveList_) {
        move.Reset();
        for (const auto& component : move.fromSlot->components())
            if (component->Is(Flag::isMovingWithConveyor)) move.moveComponents.push_back(component);
        for (const auto& component : move.moveComponents) move.fromSlot->RemoveComponent(*component);
    }
    for (const Movement& move : moveList_) {
        for (const auto& component : move.moveComponents) move.toSlot->AddComponent(component);
        move.Place(move.fromSlot->localPositionOfCenter(), Vec2(1));
    }
}

// --- what is seen of it ---

void Belt::UpdateMove(float deltaTime) {
    movingTime_ += deltaTime;
    const float time = movingTime_ - tuning->delayBeforeMove;
    if (time < 0) return;
    const float hop = Progress(time, tuning->duration);
    travel_ = tuning->travelCurve.At(hop);
    color_ = engine::Lerp(colorWhenStartMove_, tuning->colorWhenMoved, hop);
    for (Movement& move : moveList_) {
        if (move.isEnded) continue;
        // With duration and pipeDuration both 1 and a scale of 2, the hops end after one second
        // while the way back is half done, so each movement ends by itself.
        const float part = move.linearMoves.empty() ? hop : Progress(time, tuning->pipeDuration * move.durationScale);
        if (move.linearMoves.empty())
            move.Place(glm::mix(move.fromSlot->localPositionOfCenter(), move.toSlot->localPositionOfCenter(), travel_),
                       Vec2(1));
        else
            UpdateLegs(move, part);
        if (part >= 1) End(move);
    }
    if (!std::ranges::all_of(moveList_, &Movement::isEnded)) return;
    color_ = tuning->colorWhenMoved;
    isMoving_ = false;
    travel_ = 0;
    game.ApplySlotGravityForAllSlots();
}

void Belt::UpdateLegs(Movement& move, float part) {
    // The whole part picks the leg and the fraction the place on it: three legs and a curve value
    // of 0.5 give 1.5, the middle of leg 1. At 1 the result is 3, hence the limit to the last
    // index.
    const float way = Clamp01(tuning->pipeTravelCurve.At(part)) * float(move.linearMoves.size());
    const size_t current = std::min(size_t(way), move.linearMoves.size() - 1);
    while (move.currentLinearMoveIndex < current) move.linearMoves[move.currentLinearMoveIndex++].OnEnd(move);
    LinearMove& leg = move.linearMoves[current];
    if (!leg.isStarted) leg.OnStart(move);

    const PipeSettings& pipes = PipeSettings::Get();
    // Rises from 0 to 0.5 at the middle of the leg and falls back, so the curves read with it are
    // used only from 0 to 0.5, once forwards and once backwards.
    const float along = Clamp01(way - float(current)), toMiddle = 0.5f - std::abs(along - 0.5f);
    if (leg.pipe) leg.pipe->offsetPosition = Vec2(pipes.offsetPosition) * Clamp01(pipes.offsetCurve.At(toMiddle));
    const Vec2 straight = leg.endPosition - leg.startPosition;
    if (!leg.isJump) return move.Place(leg.startPosition + straight * along, Vec2(pipes.scale));

    const float height = Clamp01(tuning->jumpUpCurve.At(toMiddle));
    // A unit vector at right angles to the way: (3, 0) gives (0, -1). Without the length check,
    // equal ends would mean normalizing a zero vector.
    const Vec2 side = glm::length(straight) > 1e-5f ? glm::normalize(Vec2(straight.y, -straight.x)) : Vec2(0);
    move.Place(
        leg.startPosition + straight * tuning->jumpDistanceCurve.At(along) + side * (height * tuning->orthoDirectionUp),
        glm::mix(Vec2(1), tuning->jumpScale, height));
}

void Belt::End(Movement& move) {
    move.isEnded = true;
    // Must run before the components are cleared, because OnEnd restores their follow and sorting
    // settings. Legs already ended, or never started, are left alone by it.
    for (LinearMove& leg : move.linearMoves) leg.OnEnd(move);
    move.Place(move.toSlot->localPositionOfCenter(), Vec2(1));
    move.moveComponents.clear();
    globalLock_.Unlock(move.toSlot);
}

void Belt::Movement::Reset() {
    isEnded = false;
    currentLinearMoveIndex = 0;
    for (LinearMove& leg : linearMoves) leg.Reset();
}

void Belt::Movement::Place(Vec2 position, Vec2 scale) const {
    for (const auto& component : moveComponents) {
        component->transform.localPosition = position;
        component->transform.moveScale = scale;
    }
}

void Belt::LinearMove::OnStart(const Movement& movement) {
    isStarted = true;
    if (pipe) pipe->isPassed = true;
    for (const auto& component : movement.moveComponents) {
        component->transform.directlyFollow = resetVisuallyWhenStart;
        if (!isJump) continue;
        component->transform.SaveSortingLayerSettings();
        component->transform.SetSortingLayer(tuning->sortingSettings);
    }
}

void Belt::LinearMove::OnEnd(const Movement& movement) {
    if (std::exchange(isEnded, true) || !isStarted) return;
    if (pipe) *pipe = {};
    for (const auto& component : movement.moveComponents) {
        component->transform.directlyFollow = false;
        if (isJump) component->transform.ResetSortingLayerSettings();
    }
}

}  // namespace QzMatch3
