/*
 * Builds the view of a conveyor belt: one straight strip for each run of cells with the same
 * direction and, unless the belt is a loop, a pipe at either end. Init adds the segments before it
 * sets their tile, since SetTile and SetColor reach only segments that exist.
 */
#include "game/match3_classic/views/transports/ConveyorBeltBehaviour.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/transports/Transports.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(ConveyorBeltSegment)
REGISTER(ConveyorBeltBehaviour)

using engine::Ref;
using engine::Vec2;
using engine::Vec3;

void ConveyorBeltSegment::Init(int numSlots, Vec2 slotSize) {
    const float count = float(numSlots);
    tiledSegment->ClearAndInit(1);
    // The origin is the centre of the first cell, so the strip starts half a cell below it; the
    // sprite repeats once per cell.
    tiledSegment->DrawRectangle({slotSize * -0.5f, slotSize * Vec2(1, count)}, {{0, 0}, {1, count}});
    tiledSegment->CopyToMesh();
    if (start) start->GetObject().SetLocalPosition({0, -slotSize.y / 2 + SetScaleToMatch(*start), 0});
    if (end) end->GetObject().SetLocalPosition({0, slotSize.y * count - SetScaleToMatch(*end), 0});
}

float ConveyorBeltSegment::SetScaleToMatch(engine::SpriteRenderer& cap) {
    const Vec3 scale = cap.GetObject().LocalScale();
    const Vec2 half = cap.LocalBounds().size * Vec2(scale) * 0.5f;
    // Without a width there is nothing to scale by, and dividing would fail.
    if (half.x == 0) return 0;
    // Makes half the width 1 and returns the new half height: half sizes of 0.5 and 0.25 double
    // the scale and give 0.5. Doing it again changes nothing.
    cap.GetObject().SetLocalScale({Vec2(scale) / half.x, scale.z});
    return half.y / half.x;
}

void ConveyorBeltBehaviour::Init(const Match3Game& game, const LevelDefinition::ConveyorBelt& belt,
                                 engine::Color pipeColor) {
    GetObject().SetLocalPosition(Vec3(0));
    AddSegments(game, belt);
    SetTile(0);
    // A loop has no ends, and an empty belt has no first or last cell to read.
    if (belt.isLoop || belt.slots.empty()) return;
    const auto pipeAt = [&](const LevelDefinition::SlotDefinition& cell, bool isExit) {
        const IntVector2 direction = cell.conveyorDirection;
        const Ref<PipeBehaviour> pipe = GetInParents<Transports>()->CreatePipeDontAddToSlot();
        pipe->Init(game.LocalPositionOfCenter(cell.position), direction.ToVector2(), isExit);
        pipe->SetColor(pipeColor);
        // The exit looks at the cell behind the first one, the entrance at the cell past the last.
        // With direction (1, 0), a first cell at (2, 3) checks (1, 3), and a last cell at (5, 3)
        // checks (6, 3).
        pipe->SetActive(
            !game.GetSlot(isExit ? cell.position - direction : cell.position + direction));  // it would cover that
        // A gate stands in for a pipe that was just switched off. It takes its place and angle
        // from that pipe, so the pipe must be set up before.
        if (gateTemplate && !pipe->GetObject().IsActiveSelf()) {
            const auto gate = engine::Clone(gateTemplate, &GetObject());
            gate->GetObject().SetLocalPosition(GetObject().ToLocal(pipe->exitTransform->Position()));
            gate->GetObject().SetLocalAngles(pipe->rotator->LocalAngles());
            gate->color = pipeColor;
        }
        return pipe;
    };
    exitPipe = pipeAt(*belt.slots.front(), true);
    entrancePipe = pipeAt(*belt.slots.back(), false);
}

void ConveyorBeltBehaviour::AddSegments(const Match3Game& game, const LevelDefinition::ConveyorBelt& belt) {
    for (auto first = belt.slots.begin(); segmentTemplate && first != belt.slots.end();) {
        const IntVector2 direction = (*first)->conveyorDirection;
        // The first cell matches its own direction, so a run has at least one cell and the loop
        // moves on. Directions up, up, right give segments of 2 and 1.
        const auto bend = std::find_if(first, belt.slots.end(),
                                       [&](const auto* cell) { return cell->conveyorDirection != direction; });
        const Ref<ConveyorBeltSegment> segment = segments.emplace_back(engine::Clone(segmentTemplate, &GetObject()));
        segment->GetObject().SetLocalPosition(Vec3(game.LocalPositionOfCenter((*first)->position), 0));
        // Strips are built along their local up axis, so each is turned to point where its run
        // goes.
        segment->GetObject().SetLocalAngles({0, 0, -QzUtil::VisualRotationAngleUpAxis(Vec3(direction.ToVector2(), 0))});
        segment->Init(int(bend - first), Vec2(1));
        first = bend;
    }
}

void ConveyorBeltBehaviour::SetTile(float tile) {
    for (const auto& segment : segments) segment->SetTile(tile);
}

void ConveyorBeltBehaviour::SetColor(engine::Color color) {
    for (const auto& segment : segments) segment->SetColor(color);
}

}  // namespace QzMatch3
