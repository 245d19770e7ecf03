/*
 * Builds the views of pipes, belts, ramps and exits once, then keeps pipes and belts in step with
 * the board. Show fills `pipes` and `belts_`, and a belt's two pipes go into the same list as
 * those of portals. Each frame Follow clears the marks of the pipes, lets belts and teleporting
 * pieces set them again through Pass, and rescales or puffs only the pipes whose mark has changed.
 * WindowOf reads the belts' cells to tell where a piece at the edge of the board may be seen.
 */
#include "game/match3_classic/views/transports/Transports.h"

#include "engine/core/World.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/model/MovingElement.h"
#include "game/match3_classic/views/effects/Match3Particles.h"

namespace QzMatch3 {

REGISTER(Transports)

using engine::Vec2;

namespace {
SettingsPart<PipeSettings> pipeSettings{&Match3Settings::pipeSettings};

// Parts below 0.01 count as 0, so a slight sideways drift gives no diagonal step: (0.005, -0.7)
// becomes (0, -1).
Vec2 SignOf(Vec2 way) { return glm::sign(way) * glm::step(Vec2(0.01f), glm::abs(way)); }

/// Of the slot's chip, or of the empty place that a basket rides on; null while that is in no pipe.
const TeleporterAnimation* TeleportInto(const Slot& slot) {
    const Chip* chip = slot.chip();
    const auto* place = chip ? nullptr : slot.GetSlotComponent<MovingElement>();
    const PieceMotion* motion = chip ? &chip->motion() : place ? &place->motion() : nullptr;
    return motion && motion->teleport().isActive() ? &motion->teleport() : nullptr;
}

}  // namespace

void Transports::Show(const Match3Game& game) {
    // Both ends of a portal share an index and so a colour. A portal that is left out still uses
    // up its number, and the belts go on counting: after two portals the first belt gets 2.
    int index = 0;
    for (const LevelDefinition::Portal& portal : game.level.GetAllPortals()) {
        const Slot* entrance = portal.isValid() ? game.GetSlot(portal.entranceSlot->position) : nullptr;
        // Both slots must exist before either pipe is made, so a portal is not shown with one end
        // only.
        if (const Slot* exit = entrance ? game.GetSlot(portal.exitSlot->position) : nullptr) {
            AddPipe(*entrance, false, index);
            AddPipe(*exit, true, index);
        }
        ++index;
    }
    for (const auto& component : game.board->boardComponents)
        if (const auto* belt = dynamic_cast<const ConveyorBeltBoardComponent*>(component.get()))
            AddConveyorBelt(game, *belt, index++);
    // Must follow the loop above, as the floor is laid out from `belts_`.
    ShowConveyorFloor(game);
    for (const Slot* slot : game.GetAllPlayingSlots()) {
        if (game.level.GetSlot(slot->position)->gravitySettings.canJumpWithGravity) AddJumpRampToSlot(*slot);
        if (slot->isExitForFallingChip) AddFallingElementExitToSlot(*slot);
    }
}

void Transports::AddArrows(const Slot& slot, PieceType type) {
    for (const IntVector2 direction : slot.gravity.forceDirections)
        Create<JumpRampBehaviour>(type)->Init(slot.localPositionOfCenter(), direction);
}

void Transports::AddPipe(const Slot& slot, bool isExit, int index) {
    const engine::Ref<PipeBehaviour> pipe = CreatePipeDontAddToSlot();
    pipe->Init(slot, isExit);
    pipe->SetColor(pipeSettings->GetColor(index));
    pipes.push_back({pipe, slot.localPositionOfCenter(), isExit, isExit});
}

void Transports::AddConveyorBelt(const Match3Game& game, const ConveyorBeltBoardComponent& belt, int index) {
    const LevelDefinition::ConveyorBelt& definition = belt.conveyorBeltDef;
    // The code below takes the first and last slot, which an empty belt does not have.
    if (definition.slots.empty()) return;
    Belt& added = belts_.emplace_back(Create<ConveyorBeltBehaviour>(PieceType::ConveyorBelt), &belt);
    added.lastDirection = definition.slots.back()->conveyorDirection.ToVector2();
    added.view->Init(game, definition, pipeSettings->GetColor(index));
    // Kept in the order of the belt: the other methods take front() for its beginning and back()
    // for its end.
    for (const auto* cell : definition.slots) added.cells.push_back(game.LocalPositionOfCenter(cell->position));
    // Pieces enter the pipe at the belt's last cell and come out at its first, so the exit pipe
    // belongs to the front.
    if (const auto& pipe = added.view->exitPipe) pipes.push_back({pipe, added.cells.front(), true});
    if (const auto& pipe = added.view->entrancePipe) pipes.push_back({pipe, added.cells.back(), false});
}

/// Below the belts, and below the holes beside them.
void Transports::ShowConveyorFloor(const Match3Game& game) const {
    ListSlotsProvider cells;
    cells.Init(game);
    for (const Belt& view : belts_)
        for (const auto* cell : view.belt->conveyorBeltDef.slots) cells.AddSlot({cell->position, true});
    for (const auto& cell : game.level.slots)  // a hole beside the belts has no slot
        if (cell.slotType == SlotType::PlayingSpace && cell.hasHoleInSlot() && !cells.ContainsPosition(cell.position))
            cells.AddSlot({cell.position, true});
    conveyorSlotsRenderer->ShowSlotsOnLevel(cells);
    conveyorBorderRenderer->ShowBorderOnLevel(cells);
    conveyorHoleRenderer->ShowBorder(cells);
}

// Tries the cases in order: a piece at rest has no window, then come pipes, the ends of running
// belts, and last a piece that moves in from where there is no slot.
std::optional<Vec2> Transports::WindowOf(const SlotComponent& piece) const {
    if (!piece.slot) return {};
    const Slot& slot = *piece.slot;
    const Vec2 home = slot.localPositionOfCenter(), way = piece.transform.localPosition - home;
    if (std::max(std::abs(way.x), std::abs(way.y)) < 0.01f) return {};
    // A piece coming out of a pipe is seen at its own slot, one still going in at the place where
    // its first move began.
    if (const auto* teleport = TeleportInto(slot))
        return teleport->isLeaving() ? home : teleport->moves[0].startPosition;
    bool isMoving = slot.isMoving();
    for (const Belt& view : belts_) {
        // Centres are compared exactly, so `cells` must hold the very values that the slots give.
        if (!view.belt->isMoving() || std::ranges::find(view.cells, home) == view.cells.end()) continue;
        isMoving = true;
        const Vec2 beyond = piece.transform.localPosition - view.cells.back();
        // A piece that already belongs to the first slot but lies straight beyond the last cell is
        // still running off the end. The dot product equals the length only in that direction:
        // with (1, 0), an offset of (0.5, 0) gives 0.5 - 0.5 = 0, while (-3, 0) gives -3 - 3 = -6.
        const bool isLeaving =
            home == view.cells.front() && std::abs(glm::dot(beyond, view.lastDirection) - glm::length(beyond)) < 0.001f;
        if (!view.belt->conveyorBeltDef.isLoop && isLeaving) return view.cells.back();
    }
    const Vec2 step = SignOf(way);
    // Looks at the neighbour on the side where the piece now is. For a piece 0.6 above its slot
    // the step is (0, 1), and it gets a window only if no slot is there.
    const bool isFromOutside = isMoving && !slot.game.GetSlot(slot.position + IntVector2{int(step.x), int(step.y)});
    return isFromOutside ? std::optional(home) : std::nullopt;
}

void Transports::Pass(Vec2 center, bool isExit) {
    // Only adds marks: a call for another pipe, or a second piece, does not wipe out one set
    // earlier in the frame. Comparing `isExit` keeps apart an entrance and an exit on the same
    // cell.
    for (Pipe& pipe : pipes) pipe.isPassed |= pipe.center == center && pipe.isExit == isExit;
}

void Transports::FollowBelt(const Belt& belt) {
    belt.view->SetTile(belt.belt->travel());
    belt.view->SetColor(belt.belt->color());
    // A ring has no pipes, and the lines below use both without a test.
    if (belt.belt->conveyorBeltDef.isLoop) return;
    const ConveyorBeltBoardComponent::Pipe &entrance = belt.belt->entrancePipe, &exit = belt.belt->exitPipe;
    belt.view->entrancePipe->SetOffsetPosition(engine::Vec3(entrance.offsetPosition, 0));
    belt.view->exitPipe->SetOffsetPosition(engine::Vec3(exit.offsetPosition, 0));
    if (entrance.isPassed) Pass(belt.cells.back(), false);
    if (exit.isPassed) Pass(belt.cells.front(), true);
}

void Transports::Follow(const Match3Game& game, Match3Particles& particles) {
    // Has to come before the belts are followed, since they already set marks for the new frame.
    for (Pipe& pipe : pipes) pipe.wasPassed = std::exchange(pipe.isPassed, false);
    for (const Belt& belt : belts_) FollowBelt(belt);
    if (pipes.empty()) return;
    for (const Slot* slot : game.board->sortedSlotsUpdateList) {
        const TeleporterAnimation* teleport = TeleportInto(*slot);
        if (!teleport) continue;
        Pass(teleport->isLeaving() ? teleport->moves[1].endPosition : teleport->moves[0].startPosition,
             teleport->isLeaving());
    }
    for (const Pipe& pipe : pipes) {
        if (pipe.isPassed == pipe.wasPassed) continue;
        SetPipeScale(pipe);
        // The mark has just changed here. With `puffsAfterwards` false this holds when a piece
        // begins to pass, with true when the last one is through.
        if (pipe.isPassed != pipe.puffsAfterwards) Puff(pipe, particles);
    }
}

void Transports::SetPipeScale(const Pipe& pipe) { pipe.view->SetScale(pipe.isPassed ? pipeSettings->pipeScale : 1); }

void Transports::Puff(const Pipe& pipe, Match3Particles& particles) {
    const PositionType type = pipe.isExit ? PositionType::PipeExitParticle : PositionType::PipeEnterParticle;
    particles.CreateParticlesWorld(pipe.view->exitTransform->Position(), type, ChipType::Chip, ItemColor::Unknown);
}

}  // namespace QzMatch3
