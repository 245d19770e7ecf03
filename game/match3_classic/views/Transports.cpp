/*
 * Collects at the start of a game where pipes, belts and ramps are, then animates and draws them.
 * Show fills three lists from the level's portals, the board's belts and the slots' gravity.
 * Update lets the pipes shrink and then has Pass swell those in use, so that order matters.
 * WindowOf reads the same belts to tell which cell a piece in transit is to be seen in, and Draw
 * puts belts first, then ramps, then pipes.
 */
#include "game/match3_classic/views/Transports.h"

#include "engine/render/Graphics.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<PipeSettings> pipeSettings{"pipeSettings"};
constexpr float shrinkTime = 0.15f;  // of a pipe after a piece has passed
constexpr int arrowsPerSlot = 2;

const engine::Sprite& Picture(const char* name) { return *engine::Graphics::Current().sprites.Get(name); }
Vec2 SignOf(Vec2 way) {
    // Anything within 0.01 counts as no movement: (0.3, -0.005) gives (1, 0).
    return {way.x > 0.01f ? 1 : way.x < -0.01f ? -1 : 0, way.y > 0.01f ? 1 : way.y < -0.01f ? -1 : 0};
}
}  // namespace

void Transports::Show(Match3Game& game) {
    *this = {};
    for (const LevelDefinition::Portal& portal : game.level.GetAllPortals()) {
        if (!portal.isValid()) continue;
        const Slot *entrance = game.GetSlot(portal.entranceSlot->position),
                   *exit = game.GetSlot(portal.exitSlot->position);
        if (!entrance || !exit) continue;
        const engine::Color color = pipeSettings->GetColor(portal.entranceSlot->portalEntranceIndex);
        // A portal makes two pipes of one colour: pieces go in at the entrance along its gravity
        // and come out at the exit along the gravity there.
        pipes_.push_back(
            {entrance->localPositionOfCenter(), entrance->gravity.MainDirection().ToVector2(), false, color});
        pipes_.push_back({exit->localPositionOfCenter(), exit->gravity.MainDirection().ToVector2(), true, color});
    }
    for (const auto& component : game.board->boardComponents)
        if (const auto* belt = dynamic_cast<const ConveyorBeltBoardComponent*>(component.get())) AddBelt(game, *belt);
    // One ramp for each direction of gravity, so a slot with two directions gets two.
    for (const Slot* slot : game.GetAllPlayingSlots())
        if (slot->isExitForFallingChip || !slot->jumpDestinationSlots.empty())
            for (const IntVector2 direction : slot->gravity.forceDirections)
                ramps_.push_back({slot->localPositionOfCenter(), direction.ToVector2(), slot->isExitForFallingChip});
}

void Transports::AddBelt(const Match3Game& game, const ConveyorBeltBoardComponent& belt) {
    ConveyorBeltBehaviour& view = belts_.emplace_back(&belt);
    // The belt is already in the list, hence the minus one: the first belt gets colour 0.
    view.color = pipeSettings->GetColor(int(belts_.size()) - 1);
    for (const auto* cell : belt.conveyorBeltDef.slots) {
        view.cells.push_back(game.LocalPositionOfCenter(cell->position));
        view.directions.push_back(cell->conveyorDirection.ToVector2());
    }
    if (belt.conveyorBeltDef.isLoop) return;
    const auto *first = belt.conveyorBeltDef.slots.front(), *last = belt.conveyorBeltDef.slots.back();
    // An end gets a pipe only where the board stops. Pieces come out at the first cell, so that
    // pipe is an exit, and go in at the last.
    if (!game.GetSlot(first->position - first->conveyorDirection))
        pipes_.push_back({view.cells.front(), view.directions.front(), true, view.color});
    if (!game.GetSlot(last->position + last->conveyorDirection))
        pipes_.push_back({view.cells.back(), view.directions.back(), false, view.color});
}

std::optional<Vec2> Transports::WindowOf(const SlotComponent& piece) const {
    if (!piece.slot) return {};
    const Slot& slot = *piece.slot;
    const Vec2 home = slot.localPositionOfCenter(), way = piece.transform.localPosition - home;
    // A piece that rests in the middle of its slot needs no window.
    if (std::max(std::abs(way.x), std::abs(way.y)) < 0.01f) return {};
    // The first move leads into the entrance and the second out of the exit. Until the piece is
    // leaving the pipe it is seen in the cell where it started, after that in its new slot.
    if (const Chip* chip = slot.chip(); chip && chip->motion().teleport().isActive())
        return chip->motion().teleport().isLeaving() ? home : chip->motion().teleport().moves[0].startPosition;
    bool isMoving = slot.isMoving();
    for (const ConveyorBeltBehaviour& view : belts_) {
        if (!view.belt->isMoving() || std::ranges::find(view.cells, home) == view.cells.end()) continue;
        isMoving = true;
        // A piece that goes round from the last cell to the first already belongs to the first
        // while it still slides out at the end. Dot product and length are equal only if it lies
        // straight ahead of the last cell: with that cell at (3, 0) and direction (1, 0), a piece
        // at (3.4, 0) gives 0.4 for both and is seen in the last cell. At (-0.4, 0) they are -3.4
        // and 3.4, so it is coming in and the test below decides.
        const Vec2 beyond = piece.transform.localPosition - view.cells.back();
        const bool isLeaving = home == view.cells.front() &&
                               std::abs(glm::dot(beyond, view.directions.back()) - glm::length(beyond)) < 0.001f;
        if (!view.belt->conveyorBeltDef.isLoop && isLeaving) return view.cells.back();
    }
    const Vec2 step = SignOf(way);
    // Looks at the neighbour on the side where the piece is now. If there is no slot, the piece
    // comes from off the board and is seen only within its own cell.
    const bool isFromOutside = isMoving && !slot.game.GetSlot(slot.position + IntVector2{int(step.x), int(step.y)});
    return isFromOutside ? std::optional(home) : std::nullopt;
}

void Transports::Pass(Match3Game& game, Vec2 center, bool isExit) {
    for (PipeBehaviour& pipe : pipes_) {
        if (pipe.center != center || pipe.isExit != isExit) continue;
        // Particles start when the pipe was at rest; while pieces keep it swollen, further calls
        // just hold it at 1.
        if (pipe.passing <= 0)
            game.show.CreateParticles(isExit ? PositionType::PipeExitParticle : PositionType::PipeEnterParticle,
                                      pipe.Mouth());
        pipe.passing = 1;
    }
}

void Transports::Update(Match3Game& game, float deltaTime) {
    time_ += deltaTime;
    // Takes 0.15 seconds from full to none, so at 60 frames a second a pipe is back to its size
    // after about nine frames.
    for (PipeBehaviour& pipe : pipes_) pipe.passing = std::max(pipe.passing - deltaTime / shrinkTime, 0.f);
    if (pipes_.empty()) return;
    for (const Slot* slot : game.board->sortedSlotsUpdateList) {
        const Chip* chip = slot->chip();
        if (!chip || !chip->motion().teleport().isActive()) continue;
        const auto& teleport = chip->motion().teleport();
        // Swells the pipe that the piece is in at the moment: the exit once it is leaving, the
        // entrance before.
        if (teleport.isLeaving())
            Pass(game, teleport.moves[1].endPosition, true);
        else
            Pass(game, teleport.moves[0].startPosition, false);
    }
    // Both ends of an open belt swell for as long as it moves. An end without a pipe matches
    // nothing in Pass.
    for (const ConveyorBeltBehaviour& view : belts_)
        if (view.belt->isMoving() && !view.belt->conveyorBeltDef.isLoop)
            for (const bool isExit : {true, false}) Pass(game, isExit ? view.cells.front() : view.cells.back(), isExit);
}

/// The strip lies still and its arrows run with the pieces.
void Transports::DrawBelt(const BoardBrush& brush, const ConveyorBeltBehaviour& view) const {
    const engine::Sprite &straight = Picture("classic/belt_straight"), &corner = Picture("classic/belt_corner"),
                         &arrow = Picture("classic/belt_arrow");
    const int count = int(view.cells.size());
    for (int i = 0; i < count; ++i) {
        const Vec2 out = view.directions[size_t(i)];
        const bool hasBefore = i > 0 || view.belt->conveyorBeltDef.isLoop;
        // A piece enters a cell in the direction of the cell before it. The first cell of an open
        // belt has none before it and is drawn straight.
        const Vec2 in = hasBefore ? view.directions[size_t((i + count - 1) % count)] : out;
        if (in == out) {
            brush.Draw(straight, view.cells[size_t(i)], BoardOrder::Belts, {.angle = TurnTo(out)});
        } else {  // drawn from below to the right; the other way round it is mirrored
            // The cross product is positive for a left turn: up (0, 1) then left (-1, 0) gives 1,
            // up then right gives -1.
            const bool isLeft = in.x * out.y - in.y * out.x > 0;
            brush.Draw(corner, view.cells[size_t(i)], BoardOrder::Belts,
                       {.angle = TurnTo(in), .scale = {isLeft ? -1 : 1, 1}});
        }
    }
    for (int i = 0; i < count * arrowsPerSlot; ++i) {  // one that leaves at the end is the next at the beginning
        // On a belt of 4 cells that has travelled 3.5, arrow 1 is at 0.75 + 3.5 = 4.25, which
        // wraps to 0.25: cell 0, a quarter before its middle.
        const float way = std::fmod((float(i) + 0.5f) / arrowsPerSlot + view.belt->travel(), float(count));
        const size_t cell = size_t(way);
        const float past = way - float(cell) - 0.5f;  // from the middle of its cell
        const bool hasBefore = cell > 0 || view.belt->conveyorBeltDef.isLoop;
        // Up to the middle of a cell an arrow still runs in the direction of the cell before, so
        // it turns at the middle, as the corner does.
        const Vec2 direction =
            view.directions[past < 0 && hasBefore ? (cell + size_t(count) - 1) % size_t(count) : cell];
        brush.Draw(arrow, view.cells[cell] + direction * past, BoardOrder::Belts,
                   {.angle = TurnTo(direction), .tint = view.color});
    }
}

void Transports::Draw(const BoardBrush& brush) const {
    for (const ConveyorBeltBehaviour& belt : belts_) DrawBelt(brush, belt);
    for (const JumpRampBehaviour& ramp : ramps_) {
        const float nod = 0.04f * std::sin(time_ * 4);
        brush.Draw(Picture(ramp.isExit ? "classic/way_out" : "classic/way_over"),
                   ramp.place + ramp.direction * (0.56f + nod), BoardOrder::Walls, {.angle = TurnTo(ramp.direction)});
    }
    for (const PipeBehaviour& pipe : pipes_) {
        // With a pipeScale of 1.2 a pipe is 1.4 times as wide while a piece passes and 1.2 times
        // halfway back; its length stays.
        const float swell = 1 + (pipeSettings->pipeScale - 1) * 2 * pipe.passing;
        brush.Draw(
            Picture("classic/pipe"), pipe.Mouth(), BoardOrder::Pipes,
            {.angle = TurnTo(pipe.isExit ? -pipe.direction : pipe.direction), .scale = {swell, 1}, .tint = pipe.color});
    }
}

}  // namespace QzMatch3
