// From the directions of single cells to whole belts.
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

namespace {
using Cell = LevelDefinition::SlotDefinition;
using ConveyorBelt = LevelDefinition::ConveyorBelt;

const Cell* NextOf(const LevelDefinition& level, const Cell& cell) {
    const Cell* next = level.GetSlot(cell.position + cell.conveyorDirection);
    return cell.isConveyorDirectionSet() && next && next->isConveyorDirectionSet() ? next : nullptr;
}

void Append(ConveyorBelt& belt, const Cell& cell) {
    if (belt.segmentList.empty() || belt.lastSegment().direction() != cell.conveyorDirection)
        belt.segmentList.emplace_back();
    belt.segmentList.back().slotList.push_back(&cell);
    belt.slots.push_back(&cell);
}
}  // namespace

LevelDefinition::ConveyorBelts LevelDefinition::GetConveyorBelts() const {
    ConveyorBelts belts;
    std::vector<const Cell*> known;
    const auto isKnown = [&](const Cell* cell) { return std::ranges::count(known, cell) > 0; };
    const auto follow = [&](const Cell* head) {
        ConveyorBelt belt;
        const Cell* cell = head;
        for (; cell && !isKnown(cell); cell = NextOf(*this, *cell)) {
            Append(belt, *cell);
            known.push_back(cell);
        }
        belt.isLoop = cell == head;
        if (cell && !belt.isLoop) return engine::Log::Error("CONVEYOR LIST HAS MULTIPLE ENTRIES");
        if (const auto gap = std::ranges::find(belt.slots, SlotType::Empty, &Cell::slotType); gap != belt.slots.end())
            return engine::Log::Error("Level '{}': a belt runs over {}, where no cell is.", name,
                                      (*gap)->position.ToString());
        belts.conveyorBeltList.push_back(std::move(belt));
    };
    // Those that begin somewhere come first; what is left runs in circles.
    for (const bool isOpen : {true, false})
        for (const Cell& cell : slots) {
            if (!cell.isConveyorDirectionSet() || isKnown(&cell)) continue;
            const bool hasPrior =
                std::ranges::any_of(slots, [&](const Cell& other) { return NextOf(*this, other) == &cell; });
            if (hasPrior != isOpen) follow(&cell);
        }
    return belts;
}

bool LevelDefinition::ConveyorBelts::IsPartOfConveyor(IntVector2 position) const {
    return std::ranges::any_of(conveyorBeltList, [&](const ConveyorBelt& belt) {
        return std::ranges::count(belt.slots, position, &Cell::position) > 0;
    });
}

}  // namespace QzMatch3
