#include "game/Match3Core/runtime/Falls.h"

#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Vec3;
namespace Get = GetHaveElementAndCellTool;

namespace {
Cell* Previous(const Cell& cell) { return cell.isHead || cell.empty ? nullptr : cell.PreCell; }
Cell* Next(const Cell& cell) { return cell.isTail || cell.empty ? nullptr : cell.NextCell; }

/// The neighbour in a direction as seen by a piece that falls through this cell.
Cell* Seen(Board& board, const Cell& cell, Direction direction) {
    return board.GetCell(cell.position() + StepOf(TranslateDirection(cell.pathDirection, direction)));
}

bool IsOpen(const Cell& from, const Cell& into) {
    const IntVector2 step = into.position() - from.position();
    for (int i = 0; i < int(Direction::Mix); ++i)
        if (StepOf(Direction(i)) == step) return from.CheckIsCanMoveByWall(Direction(i));
    return true;  // a portal leads past all walls
}

bool IsFree(const Cell& cell) { return !cell.Blocked() && cell.GetIsCanDropDown(); }

/// Its piece could set out now.
bool CanGive(const Cell& cell) {
    const Ref<Element>& piece = cell.element;
    return piece && !piece->IsNoInit() && !piece->removed && !piece->isReadyToBomb && !piece->exploded &&
           !piece->IsMoving() && piece->isDroped && cell.isTopElementClear() && !cell.Blocked();
}

/// Something that does not fall shuts the way above a cell before any piece that could come down.
bool IsShutAbove(const Cell& cell) {
    const Cell* at = &cell;
    while (const Cell* above = Previous(*at)) {
        if (above->Blocked() || !IsOpen(*above, *at) || (!above->element && !above->CanDoDrop)) return true;
        if (above->element && !above->element->IsNoInit() && !above->element->removed) return false;
        at = above;
    }
    return false;
}
}  // namespace

// --- who falls next ---

bool Falls::CheckDrop(Cell& cell) {
    const Ref<Element>& piece = cell.element;
    if (!piece || cell.Blocked() || piece->removed || piece->isReadyToBomb) return false;
    if (piece->exploded) return false;                       // it went off in flight: its own blast finds it here
    if (piece->isDroped && piece->IsMoving()) return false;  // something else moves it
    if (Cell* next = Next(cell)) {
        if (IsFree(*next) && IsOpen(cell, *next)) {
            Hop(cell, *next);
            return true;
        }
    } else if (piece->IsJewel()) {
        RemoveMatchTool::RemoveMatch(board_, piece);
    }
    for (Direction side : {Direction::LeftDown, Direction::RightDown}) {
        Cell* target = Seen(board_, cell, side);
        if (target && target->isShown && IsFree(*target) && IsShutAbove(*target) && IsOpen(cell, *target)) {
            Hop(cell, *target);
            return true;
        }
    }
    return false;
}

void Falls::CheckUpDrop(Cell& cell) {
    if (!IsFree(cell)) return;
    Cell* above = Previous(cell);
    if (!above) return Enter(cell);
    if (!IsShutAbove(cell)) {
        // Either it comes down now, or it will once it is here itself.
        if (CanGive(*above)) Hop(*above, cell);
        return;
    }
    Cell* sources[2];
    int count = 0;
    for (Direction side : {Direction::LeftUp, Direction::RightUp}) {
        Cell* source = Seen(board_, cell, side);
        if (!source || !source->isShown || !CanGive(*source) || !IsOpen(*source, cell)) continue;
        if (Seen(board_, *source, Direction::LeftDown) == &cell || Seen(board_, *source, Direction::RightDown) == &cell)
            sources[count++] = source;
    }
    if (count) Hop(*sources[count == 2 ? engine::Random::Play().Range(0, 2) : 0], cell);
}

bool Falls::CouldReach(const Cell& cell, const std::function<bool(const Cell&)>& has) const {
    if (cell.isHead) return true;
    const Cell* above = Previous(cell);
    if (above && !above->empty && IsOpen(*above, cell)) return has(*above);
    for (Direction side : {Direction::LeftUp, Direction::RightUp}) {
        const Cell* source = Seen(board_, cell, side);
        if (source && !source->empty && IsOpen(*source, cell) && has(*source)) return true;
    }
    return false;
}

// --- setting out ---

void Falls::Hop(Cell& from, Cell& into) {
    const Ref<Element> piece = from.element;
    const bool portal = &into == from.NextCell && !Get::CellsIsNeighbor(from, into);
    into.SetElement(piece);
    piece->row = into.row;
    piece->col = into.col;
    if (portal) {
        piece->removed = true;  // nothing reaches it inside
        piece->window = &from;
        const Vec3 onward = ToVector3(GetOppositeDirection(from.previousDirection)) * Board::CellSize;
        Begin(piece, into, board_.GetPosition(from.row, from.col) + onward, Way::IntoPortal);
    } else {
        Begin(piece, into, board_.GetPosition(into.row, into.col), Way::Straight);
    }
    from.SetElement(nullptr);
}

void Falls::Enter(Cell& head) {
    const Ref<Element> piece =
        ElementGenerator::Create(board_, Get::RandomCreateElement(board_, &head), head.row, head.col);
    if (!piece) return;
    // It follows the one that just left at the same speed.
    const Cell* next = Next(head);
    if (next && next->element && !next->element->isDroped) piece->moveSpeed = next->element->moveSpeed;
    piece->Place(board_.GetPositionByDirection(head.row, head.col, head.pathDirection), true);
    piece->window = &head;
    head.SetElement(piece);
    Begin(piece, head, board_.GetPosition(head.row, head.col), Way::Straight);
}

void Falls::Begin(const Ref<Element>& piece, Cell& cell, Vec3 to, Way way) {
    piece->SetMoving(true);
    piece->isDroped = piece->isArrived = false;
    piece->isWaitForMatch = false;
    fallers_.push_back({piece, &cell, to, way, rest_});
}

// --- falling ---

void Falls::Step(float seconds) {
    if (fallers_.empty()) return;
    for (Faller& faller : fallers_) {
        faller.time = seconds;
        faller.piece->SpeedUp(seconds);
    }
    // Who arrives may go on at once, which lets others go on: until nobody can.
    for (bool changed = true; std::exchange(changed, false);) {
        for (size_t i = 0; i < fallers_.size();) {
            if (fallers_[i].piece && fallers_[i].cell->element == fallers_[i].piece && !MoveOn(fallers_[i])) {
                ++i;
                continue;
            }
            arrived_.push_back(std::move(fallers_[i]));
            fallers_.erase(fallers_.begin() + i);
        }
        for (size_t i = 0; i < arrived_.size();) {
            Faller& faller = arrived_[i];
            const bool gone = !faller.piece || !(faller.cell->element == faller.piece);  // it was taken away in flight
            if (gone && faller.piece) faller.piece->SetMoving(false);
            rest_ = faller.time;
            if (!gone && !CheckDrop(*faller.cell)) {
                ++i;
                continue;
            }
            changed |= !gone;
            arrived_.erase(arrived_.begin() + i);
        }
    }
    rest_ = 0;

    for (size_t i = 0; i < arrived_.size();) {
        if (!Waits(*arrived_[i].cell)) {
            ++i;
            continue;
        }
        float& speed = arrived_[i].piece->moveSpeed;
        speed = std::min(speed, arrived_[i].cell->NextCell->element->moveSpeed);
        fallers_.push_back(std::move(arrived_[i]));
        arrived_.erase(arrived_.begin() + i);
    }
    for (const Faller& faller : arrived_) {  // all of them before anybody looks around
        faller.piece->SetMoving(false);
        faller.piece->isDroped = true;
        faller.piece->isArrived = false;
    }
    std::vector<Faller> resting;
    resting.swap(arrived_);
    for (const Faller& faller : resting) Rest(faller.piece, *faller.cell);
    resting.clear();
    arrived_.swap(resting);
}

bool Falls::MoveOn(Faller& faller) {
    Element& piece = *faller.piece;
    while (faller.time > 0) {
        const Vec3 way = faller.to - piece.position;
        const float distance = glm::length(way), reach = piece.moveSpeed * faller.time;
        if (reach < distance) {
            piece.Place(piece.position + way * (reach / distance));
            faller.time = 0;
            return false;
        }
        faller.time -= distance / piece.moveSpeed;
        piece.Place(faller.to);
        if (faller.way == Way::IntoPortal) {
            const Cell& exit = *faller.cell;
            piece.Place(board_.GetPositionByDirection(exit.row, exit.col, exit.pathDirection), true);
            faller.to = board_.GetPosition(exit.row, exit.col);
            faller.way = Way::OutOfPortal;
            piece.window = &exit;
            continue;
        }
        if (std::exchange(faller.way, Way::Straight) == Way::OutOfPortal) piece.removed = false;
        piece.window = nullptr;
        piece.isArrived = true;
        return true;
    }
    return false;
}

/// The piece ahead is still falling, so this one falls on with it.
bool Falls::Waits(const Cell& cell) const {
    const Cell* next = Next(cell);
    if (!next || next->Blocked() || !next->element || next->element->isDroped || !IsOpen(cell, *next)) return false;
    return !next->element->isArrived || Waits(*next);
}

void Falls::Rest(const Ref<Element>& piece, Cell& cell) {
    if (!piece || !(cell.element == piece)) return;
    Match3Logic& logic = *Match3Logic::Instance();
    piece->landedAt = logic.updates.Now();
    piece->impact = piece->moveSpeed;
    piece->ResetSpeed();
    if (logic.BombAutoBomb && piece->IsBomb() && !piece->exploded) return piece->Explode(cell.isHavaGrass, -1);
    if (!piece->IsStandard() && !piece->IsJewel()) return;
    const ElementType made = RemoveMatchTool::RemoveMatch(board_, piece);
    if (piece->IsJewel() && made == ElementType::None && Get::CheckCellInNextArea(board_, *piece))
        engine::Single<MessageDispatcher>()->JewelArrivalNextArea(board_);
}

bool DropAndMoveTool::CheckDrop(Board& board, Cell& cell) { return board.falls.CheckDrop(cell); }
void DropAndMoveTool::CheckUpDrop(Board& board, Cell& cell) { board.falls.CheckUpDrop(cell); }

}  // namespace Match3Core
