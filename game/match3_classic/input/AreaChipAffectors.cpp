/*
 * Shows the area that a powerup is about to hit. Each Init first calls Begin, which ends the
 * previous run and sets originSlot; the bolt helpers start from that slot, so nothing may be added
 * before it. The Init then covers the slots it picks and adds bolts of no length. Update lets
 * these bolts grow and shakes the covered slots, until Clear lifts the locks and puts the slots
 * back at rest.
 */
#include "game/match3_classic/input/AreaChipAffectors.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/PlayerInputSettings.h"

namespace QzMatch3 {

using engine::Vec2;
using Kind = LightingBolt::Kind;

// --- what they share ---

void AreaChipAffector::Begin(Slot& origin) {
    Clear();
    originSlot = &origin;
}

void AreaChipAffector::Cover(Slot& slot) {
    globalLock.LockSlot(&slot);
    affectedSlots_.push_back(&slot);
}

LightingBolt& AreaChipAffector::AddCollapsedBolt(Kind kind, Slot& to) {
    LightingBolt& bolt = AddBolt(kind, *originSlot, to);
    bolt.SetEndPositionFromLerp(0);
    return bolt;
}

// Progress and ripple run on separate clocks: affectorDuration_ starts again with each run, while
// angle_ is never reset, so the ripple of a reused affector goes on from its last phase.
void AreaChipAffector::Update(float deltaTime) {
    angle_ += deltaTime * settings().angleSpeed;
    affectorDuration_ += deltaTime;
    for (const auto& bolt : bolts) bolt->SetEndPositionFromLerp(Progress(affectorDuration_, settings().outDuration));
    for (Slot* slot : affectedSlots_) ApplyShake(*slot, originSlot->localPositionOfCenter());
}

void AreaChipAffector::ApplyShake(Slot& slot, Vec2 startLocalPosition) const {
    // The middle slot has no way from itself, and Ripple would not push it at all; a sideways way
    // makes it shake with the others.
    const Vec2 way = &slot == originSlot ? Vec2(1, 0) : slot.localPositionOfCenter() - startLocalPosition;
    slot.offsetPosition += Ripple(way, angle_, settings().phaseOffsetMult, settings().amplitude);
}

void AreaChipAffector::Clear() {
    ChipAffectorBase::Clear();
    // The list is the only record of which slots were pushed, so they are calmed before it is
    // emptied.
    for (Slot* slot : affectedSlots_) Calm(*slot);
    affectedSlots_.clear();
    affectorDuration_ = 0;
}

// --- one by one ---

void BombChipAffector::Init(Slot& origin, Match3Game& game, int radius, bool doPlus, PowerupType powerupType) {
    Begin(origin);
    const Slots area = powerupType == PowerupType::Block  ? game.GetArea(origin.position, radius)
                       : powerupType == PowerupType::Bomb ? game.GetBombArea(origin.position, radius)
                                                          : game.GetSeekingMissleArea(origin.position);
    for (Slot* slot : area) {
        const int dx = std::abs(slot->position.x - origin.position.x),
                  dy = std::abs(slot->position.y - origin.position.y);
        // A plus counts steps, a square takes the larger distance. With radius 1, a diagonal
        // neighbour has dx 1 and dy 1: the sum 2 drops it from a plus, the maximum 1 keeps it in a
        // square.
        if ((doPlus ? dx + dy : std::max(dx, dy)) > radius) continue;
        Cover(*slot);
        // The setting only takes the bolts from squares; their slots are still locked and shaken.
        if (doPlus || !PlayerInput::settings().disableBombLighting) AddCollapsedBolt(Kind::Powerup, *slot);
    }
}

void LineChipAffector::Init(Slot& origin, Match3Game& game, IntVector2 direction) {
    Begin(origin);
    const PlayerInput::Settings& input = PlayerInput::settings();
    for (Slot* slot : game.GetLine(origin.position, direction)) {
        Cover(*slot);
        if (!input.disableLightingInAffectors && !input.useSimpleLineBolts) AddCollapsedBolt(Kind::Powerup, *slot);
    }
    if (!input.useSimpleLineBolts) return;
    for (const IntVector2 way : {direction, -direction})
        if (Slot* last = game.LastSlotOnDirection(&origin, way); last != &origin)
            AddCollapsedBolt(Kind::Powerup, *last);
}

void PowerCrossChipAffector::Init(Slot& origin, Match3Game& game, int radius) {
    Begin(origin);
    const bool isSimple = PlayerInput::settings().useSimpleLineBolts;
    const IntVector2 middle = origin.position;
    for (Slot* slot : game.GetAllPlayingSlots()) {
        const IntVector2 at = slot->position;
        const int dx = std::abs(at.x - middle.x), dy = std::abs(at.y - middle.y);
        // Keeps the bands around the middle row and column. With radius 1, an offset of (3, 1)
        // stays and (2, 2) goes.
        if (slot == &origin || std::min(dx, dy) > radius) continue;
        Cover(*slot);
        if (isSimple) continue;
        const bool isInRow = std::max(dx, dy) <= radius || dx > dy;
        // With the middle at (4, 4) and radius 1, the slot (7, 5) gets its bolt from (4, 5), and
        // (5, 7) from (5, 4). Slots straight beside the middle are taken first, or (4, 5) would
        // count as in a row and start its bolt at itself.
        AddBoltFrom(dx == 0 || dy == 0 ? middle
                    : isInRow          ? IntVector2{middle.x, at.y}
                                       : IntVector2{at.x, middle.y},
                    *slot);
    }
    if (isSimple) AddSimpleBolts(game, radius);
}

/// One to each end of each row and column.
void PowerCrossChipAffector::AddSimpleBolts(Match3Game& game, int radius) {
    for (const IntVector2 axis : {IntVector2::up, IntVector2::left})
        for (int band = -radius; band <= radius; ++band) {
            const IntVector2 start = originSlot->position + axis * band, across{axis.y, axis.x};
            for (const IntVector2 way : {across, -across})
                if (Slot* last = game.LastSlotOnDirection(game.FirstSlotOnDirection(start, way), way))
                    AddBoltFrom(start, *last);
        }
}

// The start is a position that need not hold a slot, so its place comes from the game. The bolt is
// collapsed last, after its start has been moved away from the origin.
void PowerCrossChipAffector::AddBoltFrom(IntVector2 start, Slot& to) {
    LightingBolt& bolt = AddBolt(Kind::Chip, *originSlot, to);
    bolt.SetSlotPositions(start, to.position);
    bolt.SetStartPosition(to.game.LocalPositionOfCenter(start));
    bolt.SetEndPositionFromLerp(0);
}

}  // namespace QzMatch3
