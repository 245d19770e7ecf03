#include "game/Match3Core/levels/BoardRepresentation.h"

#include "game/Match3Core/runtime/Cell.h"
#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

namespace {
RepresentationSlot SlotOf(const Cell& cell) {
    RepresentationSlot slot{.position = cell.position()};
    const auto& piece = cell.element;
    if (!piece) return slot;
    slot.canMove = cell.IsElemCanSwitch() && !cell.IsHaveCurtain;
    slot.wallLeft = cell.BlockByWall(Direction::Left);
    slot.wallRight = cell.BlockByWall(Direction::Right);
    slot.wallUp = cell.BlockByWall(Direction::Up);
    slot.wallDown = cell.BlockByWall(Direction::Down);
    if (piece->IsStandard()) {
        slot.elementType = int(piece->type);
        slot.canFormColorMatches = !cell.HaveHoney() && !cell.IsHaveCurtain;
    }
    return slot;
}
}  // namespace

std::string PlaceText(IntVector2 position) { return fmt::format("({}, {})", position.x, position.y); }

void BoardRepresentation::Init(Board& board) {
    slots.clear();
    size = {board.levelColEnd + 1, board.levelRowEnd + 1};
    for (int row = 0; row < size.y; ++row)
        for (int column = 0; column < size.x; ++column) {
            const Cell* cell = board.GetCell({column, row});
            const bool inPlay = row >= board.levelRowStart && column >= board.levelColStart && cell && !cell->empty;
            slots.push_back(inPlay ? SlotOf(*cell)
                                   : RepresentationSlot{.position = {column, row}, .isOutOfPlayArea = true});
        }
}

RepresentationSlot BoardRepresentation::GetSlot(IntVector2 position) const {
    const int index = IndexOf(position);
    return index < 0 ? RepresentationSlot{.position = position, .isOutsideBoard = true} : slots[index];
}

std::string BoardRepresentation::ToString() const {
    std::string text;
    for (const RepresentationSlot& slot : slots) text += fmt::format("({}, {}\n", slot.position.x, slot.position.y);
    return text;
}

}  // namespace Match3Core
