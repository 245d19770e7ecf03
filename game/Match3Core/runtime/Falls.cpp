/*
 * Decides which piece falls into which cell and carries the falling ones along. CheckDrop sends a
 * piece out of its cell and CheckUpDrop fetches one into a free cell; both end in NewDrop, which
 * starts a hop or lets a new piece enter. The target cell owns the piece from then on, while a
 * Faller in `fallers_` tracks the way still to go. Step moves the fallers, gathers those at their
 * goal in `arrived_`, tries to send them on with CheckDrop, and hands the others to Rest, which
 * looks for matches. `rest_` passes unused time from one hop to the next.
 */
#include "game/Match3Core/runtime/Falls.h"

#include "engine/core/Random.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Vec3;
namespace Get = GetHaveElementAndCellTool;

namespace {
/// A line of the log about a cell, which stands for {}.
void Trace(std::string_view text, const Cell& cell) {
    if (*DebugUtils::DebugMode) DebugUtils::Log(DebugType::Drop, text, cell.PrintCellRowAndCol());
}

// Only the walls of `from` are asked, in the direction that leads to `into`, so the order of the
// arguments matters.
bool IsOpen(const Cell& from, const Cell& into) {
    const IntVector2 step = into.position() - from.position();
    for (int i = 0; i < int(Direction::Mix); ++i)
        if (StepOf(Direction(i)) == step) return from.CheckIsCanMoveByWall(Direction(i));
    return true;  // a portal leads past all walls
}

bool IsFree(const Cell& cell) { return !cell.Blocked() && cell.GetIsCanDropDown(); }

/// Its piece is still to come, or on its way, or about to go.
bool IsToBeAwaited(const Cell& cell) {
    if (cell.Blocked()) return false;
    const Ref<Element>& piece = cell.element;
    return cell.GetIsCanDropDown() || (piece && (piece->IsTaken() || piece->moving()));
}

/// It has no room to fall into.
void ShowSquash(const Ref<Element>& piece) {
    // At full part the piece is 1.12 wide, 0.88 high and 0.08 lower. It goes there and back in
    // 0.12 seconds each, ending at scale 1 and offset 0.
    const auto squash = [piece](float part) {
        piece->scale = {1 + 0.12f * part, 1 - 0.12f * part, 1};
        piece->offset = {0, -0.08f * part, 0};
    };
    using engine::Tween;
    UpdateManager::Instance()
        .GetSequence()
        .Append(Tween::Value(0, 1, squash).Over(0.12f).Ease(engine::Ease::Linear))
        .Append(Tween::Value(1, 0, squash).Over(0.12f).Ease(engine::Ease::Linear))
        .With(piece);
}

}  // namespace

// Walks up the path and answers whether the cell is cut off from above: true when a blocked cell
// or a wall comes before any piece, false when a piece comes first or the path ends. Above the
// cell, empty then blocked gives true; empty, piece, blocked gives false. CheckDrop takes true as
// leave to slide in from the side.
bool Get::getHaveObjInThisCol(const Cell& cell) {
    const Cell* at = &cell;
    while (const Cell* above = GetPreviousCell(*at)) {
        if (above->Blocked() || !IsOpen(*above, *at)) return true;
        // A piece inside a portal has `removed` set by MoveOneElement and is passed over here, as
        // is a cell that a larger piece covers.
        if (above->element && !above->element->IsNoInit() && !above->element->removed) return false;
        at = above;
    }
    return false;
}

// --- who falls next ---

bool Falls::CheckCellCanDrop(const Cell& cell) {
    // `isDroped` is false from Begin until Step brings the piece to rest, so a piece in flight is
    // not handed to a second cell.
    const Ref<Element>& piece = cell.element;
    return piece && !piece->IsNoInit() && !piece->IsTaken() && !piece->exploded && !piece->moving() &&
           piece->isDroped && cell.isTopElementClear() && !cell.Blocked();
}

// `from` must hold a piece; SlideIn makes sure of that by asking CheckCellCanDrop first. If MaxRow
// and MaxCol are both 9, a piece with 18 slides may slide once more and one with 19 may not.
// Falling straight on is not limited.
bool Falls::MaySlide(const Cell& from, const Cell& into) const {
    // Paths that run against each other could hand a piece to and fro for ever.
    const bool isWeary = from.element->slides > board_.MaxRow + board_.MaxCol;
    return &from != &into && !isWeary && from.isShown && into.isShown && IsOpen(from, into);
}

// Tries the next cell of the path first, then the left and then the right lower side, and takes
// the first that will do. The answer true means that NewDrop was called for the piece.
bool Falls::CheckDrop(Cell& cell) {
    Trace("==========检测当前格子是否可以往下掉落 {}", cell);
    const Ref<Element>& piece = cell.element;
    if (!piece || cell.Blocked() || piece->IsTaken()) return false;
    if (piece->exploded) return false;                     // it went off in flight: its own blast finds it here
    if (piece->isDroped && piece->moving()) return false;  // something else moves it
    if (Get::HaveNextCell(cell)) {
        Trace("[CheckDrop] 有下一步格子: {}", cell);
        if (Cell& next = *cell.NextCell; IsFree(next) && IsOpen(cell, next)) {
            Trace("[CheckDrop] 向下掉落: {}", next);
            NewDrop(cell, &next);
            return true;
        }
    } else if (piece->IsJewel()) {
        Trace("[CheckDrop] 是钻石: {}", cell);
        RemoveMatchTool::RemoveMatch(board_, piece);
    }
    // A side is open only if its own column is cut off from above. Otherwise the place is left to
    // the piece that comes down there, and a slide would get in its way.
    for (bool left : {true, false}) {
        Cell* target = cell.BesideFalling(left ? Direction::LeftDown : Direction::RightDown);
        if (!target) continue;
        Trace(left ? "[CheckDrop] 有左下格子: {}" : "[CheckDrop] 有右下格子: {}", cell);
        if (!IsFree(*target) || !MaySlide(cell, *target) || !Get::getHaveObjInThisCol(*target)) continue;
        Trace(left ? "[CheckDrop] 左下: {}" : "[CheckDrop] 右下: {}", *target);
        NewDrop(cell, target);
        return true;
    }
    Trace("当前格子不可以往下掉落", cell);
    return false;
}

void Falls::CheckUpDrop(Cell& cell) {
    Trace("=============检测当前格子的是否可以掉落: {}", cell);
    if (!IsFree(cell)) return;
    Cell* above = Get::GetPreviousCell(cell);
    if (!above) {
        Trace("[CheckUpDrop] 没有前一个格子，当前格子可以下落: {}", cell);
        return NewDrop(cell, nullptr);
    }
    Trace("当前格子有上一个格子: {}", cell);
    // A piece will still come down this column, so nothing may slide in before it. If an obstacle
    // cuts the column off, waiting would leave the cell empty, and the search goes on to the
    // sides.
    if (IsToBeAwaited(*above) && !Get::getHaveObjInThisCol(cell))
        return Trace("当前列往上还有格子等待掉落，所以什么都不做: {}", *above);
    if (above->NextCell != &cell && !above->empty) {
        DebugUtils::LogError(DebugType::Drop, "[CheckUpDrop] 没有前一个格子，可能和传送逻辑有关，当前格子可以下落: {}",
                             cell.PrintCellRowAndCol());
        return NewDrop(cell, nullptr);
    }
    if (!CheckCellCanDrop(*above) || !IsOpen(*above, cell)) return SlideIn(cell);
    Trace("当前格子的前一个格子有元素可以掉落: {}", *above);
    NewDrop(*above, &cell);
}

/// Nothing comes from above: from one of the upper sides, then.
void Falls::SlideIn(Cell& cell) {
    // The neighbourhood is checked from both ends: the upper cell must also have this one at a
    // lower side of its own, which matters where neighbouring paths run in different directions.
    const auto gives = [&](const Cell* side) {
        if (!side) return false;
        const bool facesIt =
            side->BesideFalling(Direction::LeftDown) == &cell || side->BesideFalling(Direction::RightDown) == &cell;
        return facesIt && CheckCellCanDrop(*side) && MaySlide(*side, cell);
    };
    Cell *left = cell.BesideFalling(Direction::LeftUp), *right = cell.BesideFalling(Direction::RightUp);
    const bool leftGives = gives(left), rightGives = gives(right), both = leftGives && rightGives;
    if (!leftGives && !rightGives) return Trace("检测结束", cell);
    // The random number is drawn only if both sides can give. With a single giver, `leftGives`
    // alone decides.
    if (both ? engine::Random::Play().Range(0, 2) == 0 : leftGives) {
        Trace(both ? "[CheckUpDrop] 從上左掉落(隨機): {}" : "[CheckUpDrop] 从上左掉落: {}", *left);
        NewDrop(*left, &cell);
    } else {
        Trace(both ? "[CheckUpDrop] 從上右掉落(隨機): {}" : "[CheckUpDrop] 从上右掉落: {}", *right);
        NewDrop(*right, &cell);
    }
}

// Looks one hop back and leaves the rest to `has`. If the cell above exists, isn't `empty` and has
// no wall between, its answer is final and the sides are not asked, even when it is false. Walls
// count here, blocked cells don't.
bool Falls::CouldReach(Cell& cell, const std::function<bool(const Cell&)>& has) const {
    if (cell.isHead) return true;
    const Cell* above = Get::GetPreviousCell(cell);
    if (above && !above->empty && IsOpen(*above, cell)) return has(*above);
    for (const Cell* source : {cell.BesideFalling(Direction::LeftUp), cell.BesideFalling(Direction::RightUp)})
        if (source && !source->empty && IsOpen(*source, cell) && has(*source)) return true;
    return false;
}

// --- setting out ---

void Falls::NewDrop(Cell& cell, Cell* targetCell) {
    if (!targetCell) {
        Trace("DoDropMove : 最顶位置掉落", cell);
        return Enter(cell);
    }
    Trace("从上一个格子掉落元素", cell);
    // Without room the piece stays in its cell and only shows the squash; no Faller is added.
    if (Get::HaveSpaceToMove(cell)) {
        Trace("上一个格子有空间移动", cell);
        return MoveOneElement(cell, *targetCell);
    }
    Trace("前一个格子没有空间移动了", cell);
    ShowSquash(cell.element);
}

void Falls::MoveOneElement(Cell& from, Cell& into) {
    if (*DebugUtils::DebugMode)
        DebugUtils::Log(DebugType::Drop, "下落动画 从{}到{}", from.PrintCellRowAndCol(), into.PrintCellRowAndCol());
    const Ref<Element> piece = from.element;
    // Adds 1 for a hop to any cell but the next one of the path, and 0 for a straight one.
    // MaySlide reads this count.
    piece->slides += &into != from.NextCell;
    piece->travel = from.GetDirection();
    // The next cell of a path that is no neighbour can only be reached through a portal.
    const bool portal = &into == from.NextCell && !Get::CellsIsNeighbor(from, into);
    into.SetElement(piece);
    piece->row = into.row;
    piece->col = into.col;
    Trace("{} Dokill执行", into);  // a flight to the cell that it leaves is over
    if (portal) {
        piece->removed = piece->isInPortal = true;
        piece->window = &from;
        // The first leg ends one cell beyond the entrance, not at `into`. With a CellSize of 1 and
        // a direction of (0, -1, 0), a piece from a cell with its middle at (3, 4) heads for (3,
        // 3). MoveOn does the jump to the exit.
        const Vec3 onward =
            DirectionExtensions::ToVector3(BoardPathManager::GetOppositeDirection(from.GetPreviousDirection())) *
            Board::CellSize;
        Begin(piece, into, from.Middle() + onward, Way::IntoPortal);
    } else {
        Begin(piece, into, into.Middle(), Way::Straight);
    }
    // Emptied last: this can draw the next piece in at once, and by now the one that leaves has
    // its new cell, its row and column and its Faller.
    from.SetElement(nullptr);
}

void Falls::Enter(Cell& head) {
    const Ref<Element> piece =
        ElementGenerator::Create(board_, Get::RandomCreateElement(board_, &head), head.row, head.col);
    // If no piece could be made, the cell stays empty.
    if (!piece) return;
    // It follows the one that just left at the same speed.
    const Cell* next = Get::GetNextCell(head);
    // Starting at its own speed, the new piece would let the gap to the one ahead grow. A next
    // piece that already rests has no speed worth taking over.
    if (next && next->element && !next->element->isDroped) piece->moveSpeed = next->element->moveSpeed;
    piece->Place(ProcessTool::GetPositionByDirection(board_, head.row, head.col, head.pathDirection), true);
    piece->window = &head;
    piece->travel = head.GetDirection();
    head.SetElement(piece);
    Trace("Dokill执行", head);
    Begin(piece, head, head.Middle(), Way::Entering);
}

void Falls::Begin(const Ref<Element>& piece, Cell& cell, Vec3 to, Way way) {
    piece->SetMoving(true);
    piece->isDroped = false;
    piece->isMoveToTargetCell = true;
    piece->isWaitForMatch = false;
    // Within Step the hop gets the time that the arrival before it left over; outside it `rest_`
    // is 0, and the piece first moves in the next step.
    fallers_.push_back({piece, &cell, to, way, rest_});
}

// --- falling ---

void Falls::Step(float seconds) {
    if (fallers_.empty()) return;
    // All speeds grow before anybody moves, so a speed taken over in Enter during this step is
    // already the new one.
    for (Faller& faller : fallers_) {
        faller.time = seconds;
        faller.piece->SpeedUp(seconds);
    }
    // Who arrives may go on at once, which lets others go on: until nobody can.
    for (bool changed = true; std::exchange(changed, false);) {
        for (size_t i = 0; i < fallers_.size();) {
            // A faller whose cell no longer holds it is taken out as well, and counts as gone
            // below.
            if (fallers_[i].piece && fallers_[i].cell->element == fallers_[i].piece && !MoveOn(fallers_[i])) {
                ++i;
                continue;
            }
            arrived_.push_back(std::move(fallers_[i]));
            fallers_.erase(fallers_.begin() + i);
        }
        for (size_t i = 0; i < arrived_.size();) {
            // CheckDrop can add to `fallers_`, which may move that list in memory. The faller in
            // hand lies in `arrived_`, so the reference to it isn't affected.
            Faller& faller = arrived_[i];
            const bool gone = !faller.piece || !(faller.cell->element == faller.piece);
            gone ? Lose(faller) : TraceArrival(faller);
            // If a step lasts 0.02 seconds and the piece arrives after 0.015, its next hop, and
            // whatever sets out because of it, gets the other 0.005.
            rest_ = faller.time;
            // One that finds no way stays listed and is asked again in the next round, since
            // another piece setting out may have made room.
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
        // A piece at speed 6 behind one at 4 goes on at 4, so it doesn't press on the one ahead.
        // Back among the fallers it is already at its goal, so the next step counts it as arrived
        // at once and CheckDrop is tried again.
        speed = std::min(speed, arrived_[i].cell->NextCell->element->moveSpeed);
        fallers_.push_back(std::move(arrived_[i]));
        arrived_.erase(arrived_.begin() + i);
    }
    for (const Faller& faller : arrived_) {  // all of them before anybody looks around
        faller.piece->SetMoving(false);
        faller.piece->isDroped = true;
    }
    std::vector<Faller> resting;
    // Rest sets off matches and blasts that can reach back into this class, so the loop runs over
    // a list of its own. The emptied list is handed back afterwards to keep its memory.
    resting.swap(arrived_);
    for (const Faller& faller : resting) Rest(faller.piece, *faller.cell);
    resting.clear();
    arrived_.swap(resting);
}

// One call can cover several legs, as through a portal. With no time left the answer is false even
// for a piece at its goal, which then arrives in the next step.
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
        // Only the time for the way is used up: a distance of 0.3 at speed 10 takes 0.03 of 0.05
        // seconds, and 0.02 remain for what follows.
        faller.time -= distance / piece.moveSpeed;
        piece.Place(faller.to);
        if (faller.way == Way::IntoPortal) {
            const Cell& exit = *faller.cell;
            // At the end of the first leg the piece jumps to just before the exit and goes on from
            // there to the middle of the cell, within the same time.
            piece.Place(ProcessTool::GetPositionByDirection(board_, exit.row, exit.col, exit.pathDirection), true);
            faller.to = exit.Middle();
            faller.way = Way::OutOfPortal;
            piece.window = &exit;
            continue;
        }
        if (faller.way == Way::OutOfPortal) {
            // Only now does the piece count again for whoever looks up the column.
            piece.removed = piece.isInPortal = false;
            faller.way = Way::Straight;
        }
        piece.window = nullptr;
        piece.isMoveToTargetCell = false;
        return true;
    }
    return false;
}

void Falls::TraceArrival(const Faller& faller) {
    if (faller.way == Way::Entering) return Trace("正常回调执行", *faller.cell);
    Trace("{} 正常回调执行", *faller.cell);
    Trace("下落到指定格子的回调，检测下一步掉落 {}", *faller.cell);
}

/// A blast took its piece in flight. That is no error: the piece lets go of the count by itself.
void Falls::Lose(const Faller& faller) {
    if (faller.piece) faller.piece->SetMoving(false);
    if (!faller.cell->element && faller.way == Way::Straight)
        DebugUtils::Log(DebugType::Other, " Element {} is Null, May Change MovingCount!",
                        faller.cell->PrintCellRowAndCol());
}

/// The piece ahead is still falling, so this one falls on with it.
bool Falls::Waits(const Cell& cell) const {
    // `isDroped` stays false until a piece rests, so the question passes along a queue of arrived
    // pieces. If the lowest of three still moves, both behind it wait; if it has arrived too and
    // nothing falls ahead of it, all three come to rest.
    const Cell* next = Get::GetNextCell(cell);
    if (!next || next->Blocked() || !next->element || next->element->isDroped || !IsOpen(cell, *next)) return false;
    return next->element->isMoveToTargetCell || Waits(*next);
}

void Falls::Rest(const Ref<Element>& piece, Cell& cell) {
    // The Rest of another piece in the same step may have removed this one.
    if (!piece || !(cell.element == piece)) return;
    Match3Logic& logic = *Match3Logic::Instance();
    piece->ResetSpeed();
    if (logic.BombAutoBomb && piece->IsBomb() && !piece->exploded) return piece->Explode(cell.isHavaGrass, -1);
    if (piece->IsStandard() || piece->IsJewel()) {
        const bool matches = RemoveMatchTool::RemoveMatch(board_, piece) != ElementType::None;
        // A colour that matched is done here. One that stays gets its landing time below, and so
        // does a jewel, matched or not.
        if (matches && piece->IsStandard()) return;
        if (piece->IsJewel() && !matches && Get::CheckCellInNextArea(board_, *piece))
            MessageDispatcher::SendMessage(MessageDispatcherType::JewelArrivalNextArea, board_);
    }
    piece->landedAt = logic.updates.Now();
}

bool DropAndMoveTool::CheckDrop(Board& board, Cell& cell) { return board.falls.CheckDrop(cell); }
void DropAndMoveTool::CheckUpDrop(Board& board, Cell& cell) { board.falls.CheckUpDrop(cell); }

}  // namespace Match3Core
