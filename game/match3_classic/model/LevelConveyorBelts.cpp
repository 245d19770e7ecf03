// From the directions of single cells to straight segments, and from those to whole belts.
#include <set>

#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

namespace {
using Cell = LevelDefinition::SlotDefinition;
using ConveyorBelts = LevelDefinition::ConveyorBelts;

// Null stands for a place off the board, a cell without a belt and a belt cell that runs another
// way; each of these ends a straight run.
const Cell* BeltCellAt(const LevelDefinition& level, IntVector2 position, IntVector2 direction) {
    const Cell* cell = level.GetSlot(position);
    return cell && cell->isConveyorDirectionSet() && cell->conveyorDirection == direction ? cell : nullptr;
}

// Walks back to the start of the run, then collects forwards, so any cell of a run gives the same
// segment. With cells x = 2 to 4 running right and a seed at 3, it steps back to 2 and collects 2,
// 3, 4. The seed must have its direction set; then the list holds at least the seed, which
// enterSlot() and exitSlot() rely on.
LevelDefinition::ConveyorBeltLinearSegment SegmentThrough(const LevelDefinition& level, const Cell& seed) {
    const IntVector2 direction = seed.conveyorDirection;
    IntVector2 at = seed.position;
    while (BeltCellAt(level, at - direction, direction)) at = at - direction;
    LevelDefinition::ConveyorBeltLinearSegment segment;
    for (; const Cell* cell = BeltCellAt(level, at, direction); at = at + direction) segment.slotList.push_back(cell);
    return segment;
}

bool RunsOverAGap(const LevelDefinition& level, const LevelDefinition::ConveyorBelt& belt) {
    const auto gap = std::ranges::find(belt.slots, SlotType::Empty, &Cell::slotType);
    if (gap == belt.slots.end()) return false;
    engine::Log::Error("Level '{}': a belt runs over {}, where no cell is.", level.name, (*gap)->position.ToString());
    return true;
}
}  // namespace

bool LevelDefinition::ConveyorBeltLinearSegment::ContainsPosition(IntVector2 position) const {
    return std::ranges::count(slotList, position, &Cell::position) > 0;
}

ConveyorBelts LevelDefinition::GetConveyorBelts() const {
    ConveyorBelts belts;
    belts.Init(*this);
    return belts;
}

void ConveyorBelts::Init(const LevelDefinition& level) {
    *this = {};
    for (const Cell& cell : level.slots) {
        // A cell that an earlier segment has collected starts no new one, so each run is listed
        // once.
        const auto hasIt = [&](const Segment& segment) { return segment.ContainsPosition(cell.position); };
        if (cell.isConveyorDirectionSet() && std::ranges::none_of(linearSegmentsList, hasIt))
            linearSegmentsList.push_back(SegmentThrough(level, cell));
    }
    // This must wait until all segments are listed: the joining works with pointers into
    // linearSegmentsList, which a further push_back could invalidate.
    CreateConveyorBeltsFromSegments();
    std::erase_if(conveyorBeltList, [&](const ConveyorBelt& belt) { return RunsOverAGap(level, belt); });
}

// Only a segment that ends exactly at the first cell counts here, whereas SegmentAfter accepts any
// cell of the next one. A belt that runs into the side of another thus has a segment after it but
// is not prior to it.
auto ConveyorBelts::SegmentPriorTo(const Segment& segment) const -> const Segment* {
    for (const Segment& other : linearSegmentsList)
        if (other.exitPosition() == segment.enterSlot().position) return &other;
    return nullptr;
}
auto ConveyorBelts::SegmentAfter(const Segment& segment) const -> const Segment* {
    for (const Segment& other : linearSegmentsList)
        if (other.ContainsPosition(segment.exitPosition())) return &other;
    return nullptr;
}

/// Of a loop it is the segment itself. Each segment has one way on, so a walk back meets no other loop.
auto ConveyorBelts::HeadOf(const Segment& segment) const -> const Segment& {
    const Segment* head = &segment;
    // In a ring the walk comes back to where it began, and the break keeps it from circling
    // forever.
    while (const Segment* prior = SegmentPriorTo(*head))
        if ((head = prior) == &segment) break;
    return *head;
}

void ConveyorBelts::CreateConveyorBeltsFromSegments() {
    std::set<const Segment*> assigned;
    for (const Segment& seed : linearSegmentsList) {
        if (assigned.contains(&seed)) continue;
        // The seed may lie in the middle of a belt; starting from its head collects the whole belt
        // in the order of travel.
        const Segment& head = HeadOf(seed);
        ConveyorBelt belt;
        const Segment* next = &head;
        bool entersAtItsBeginning = true;
        // The walk stops at the end of the belt, at a side entry, or at a segment that is already
        // assigned. A side entry is tested before the insert, so the segment that was run into
        // stays free for its own belt.
        while (next && entersAtItsBeginning && assigned.insert(next).second) {
            belt.segmentList.push_back(*next);
            belt.slots.insert(belt.slots.end(), next->slotList.begin(), next->slotList.end());
            next = SegmentAfter(*next);
            entersAtItsBeginning = !next || next->enterSlot().position == belt.lastSegment().exitPosition();
        }
        // Four segments in a ring lead back to the head, whose second insert fails, and next is
        // then the head.
        belt.isLoop = next == &head && entersAtItsBeginning && !belt.segmentList.empty();
        // If A and B both lead into the start of C, the first to be followed takes C and the other
        // is reported. The segments of a reported belt stay assigned, so it is reported once.
        if (next && !belt.isLoop)  // two belts would bring their pieces into one slot
            engine::Log::Error("CONVEYOR LIST HAS MULTIPLE ENTRIES");
        else
            conveyorBeltList.push_back(std::move(belt));
    }
}

// Looks at the finished belts only, so cells of a belt that was left out give false although
// linearSegmentsList still holds them.
bool ConveyorBelts::IsPartOfConveyor(IntVector2 position) const {
    return std::ranges::any_of(conveyorBeltList, [&](const ConveyorBelt& belt) {
        return std::ranges::count(belt.slots, position, &Cell::position) > 0;
    });
}

}  // namespace QzMatch3
