#include "game/Match3Core/runtime/Cell.h"

#include "engine/core/Log.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {
constexpr bool Within(int value, int from, int to) { return value >= from && value <= to; }
}  // namespace

// --- its pieces ---

void Cell::SetElement(Ref<Element> piece) {
    element_ = std::move(piece);
    if (!element_ && isShown) DropAndMoveTool::CheckUpDrop(board, *this);
}

void Cell::Exchange(Cell& other) {
    std::swap(element_, other.element_);
    for (Cell* cell : {this, &other}) {
        if (!cell->element_) continue;
        cell->element_->row = cell->row;
        cell->element_->col = cell->col;
    }
}

Ref<Element> Cell::Insert(ElementType type, Ref<Element>& layer) {
    Ref<Element> made = ElementGenerator::Create(board, type, row, col);
    if (!made) return {};
    if (layer) layer->Destroy();
    layer = made;
    return made;
}
Ref<Element> Cell::InsertStandardElement(ElementType type) { return Insert(type, element_); }
Ref<Element> Cell::InsertBottomElement(ElementType type) { return Insert(type, bottomElement); }
Ref<Element> Cell::InsertTopElement(ElementType type) { return Insert(type, topElement); }

// --- questions ---

bool Cell::Blocked() const {
    return isBlocked || empty || topElement || (lastElement && lastElement->behaviour->isBlocked) ||
           (element && element->behaviour->isBlocked);
}

bool Cell::isTopElementClear() const {
    if (!topElement) return true;
    const int type = topElement->type, color = topElement->color;
    // Covers that wear down are gone once their code has left the family.
    for (const auto& [first, last] : {std::pair{100000, 130000}, {200000, 240000}, {310000, 380000}, {400000, 500000}})
        if (Within(type, first, last)) return color < first;
    if (Within(type, 560000, 589999)) return color > 589999 || color < 0;
    return false;
}

bool Cell::IsElemCanSwitch() const {
    return element && (element->behaviour->canSwitch || element->IsStandard()) && !element->IsMoving() &&
           !(topElement && !topElement->removed) && !element->IsIceCube();
}

bool Cell::GetIsCanDropDown() const { return (!element || element->IsNoInit()) && CanDoDrop && !isBlocked; }

bool Cell::GetIsCanRemoveByRoundOfBombRange(ElementDealType bomb) const {
    if (bomb == ElementDealType::Match || !Within(int(bomb), 0, 14)) return false;
    return HaveWhitCloud() || HaveBlackCloud() || isFish() || (bomb != ElementDealType::AreaBomb && HaveHoney());
}

bool Cell::GetIsCanRemoveByRoundOfNormalRange() const {
    const Ref<Element>& taker = topElement ? topElement : element_;
    return taker && taker->behaviour->canRemoveByRoundOfNormalRange;
}

bool Cell::IsElemCanNotTriggerTheColorBomb() const {
    return element->isReadyToBomb || element->IsMoving() || element->removed || (Blocked() && !HaveBramble());
}

bool Cell::CantSetSod() const {
    return empty || (element && element->behaviour->levelCoefficient == 0) || bottomElement;
}

bool Cell::CheckIsCanSkipRefresh() const {
    return GetColor() < 1 || Blocked() || !element || !element->IsStandard() || element->IsIceCube();
}

namespace {
/// The cell whose 2 x 2 cover lies over a cell that only stands for it.
bool IsCovered(const Cell& cell, int anchorType, int from, int to) {
    if (cell.topElement) return cell.topElement->type == anchorType;
    if (!cell.element || !cell.element->IsNoInit()) return false;
    for (Direction direction : {Direction::Left, Direction::Up, Direction::LeftUp}) {
        const Cell* near = GetHaveElementAndCellTool::GetCell(cell.board, direction, cell.row, cell.col);
        if (near && near->HaveTop(from, to)) return true;
    }
    return false;
}
}  // namespace
bool Cell::HaveTeaCabinet() const { return IsCovered(*this, ElementType::TeaCabinet10, 400000, 500000); }
bool Cell::HavePetard() const { return IsCovered(*this, ElementType::Petard, 300000, 300000); }

// --- walls ---

bool Cell::BlockByWall(Direction side) const { return side <= Direction::Down && wallState_[int(side)]; }

void Cell::SetWall(Direction side, bool wall) {
    if (side > Direction::Down) return;
    wallState_[int(side)] = wall;
    if (Cell* other = board.GetCell(position() + StepOf(side)))
        other->wallState_[int(GetOppositeDirection(side))] = wall;
}

bool Cell::CheckIsCanMoveByWall(Direction step) const {
    if (step <= Direction::Down) return !BlockByWall(step);
    if (step == Direction::Mix) return false;
    // A diagonal step turns around one of two corners; one free way is enough.
    const IntVector2 way = StepOf(step);
    const Direction aside = way.x < 0 ? Direction::Left : Direction::Right,
                    along = way.y < 0 ? Direction::Down : Direction::Up;
    const Cell* target = board.GetCell(position() + way);
    return target && ((!BlockByWall(aside) && !target->BlockByWall(GetOppositeDirection(along))) ||
                      (!BlockByWall(along) && !target->BlockByWall(GetOppositeDirection(aside))));
}

// --- what it is worth as a target ---

int Cell::CalWeight(bool grassFlag) {
    if (grassFlag && !TargetTool::IsOtherThanGrassCollectFinish())  // grass is all that is left to do
        return totalWeight =
                   element && element->color != ElementType::Jewel && !isHavaGrass && !IsHaveCurtain ? 150 : 0;
    int weight = 0;
    const Cell* above = isHead || empty ? nullptr : PreCell;
    if (above && !HaveJewel() && above->HaveJewel()) weight = 500;  // a jewel could fall on
    const bool open = isTopElementClear();
    if (element) {
        if ((open && element->type == ElementType::Jewel) || IsHaveCurtain) return totalWeight = 0;
        if (isInVase && bottomElement) weight += 100;
        weight += element->GetWeight();
        if (bottomElement && weight <= 1 && !isHavaGrass) weight += bottomElement->GetWeight() - 50;
    }
    if (!open) return totalWeight = weight + 1100;
    return totalWeight = !element || element->color == ElementType::NoInit ? -1 : weight;
}

int Cell::CalGroupWeight() const {
    int weight = totalWeight;
    if (weight <= 1) return weight;
    for (const Cell* near : surroundCell)
        if (Within(near->totalWeight, 1, 999)) weight += near->totalWeight / 4;
    return weight;
}

// --- ---

void Cell::Init() {
    for (const Ref<Element>& piece : {bottomElement, element_, topElement, lastElement})
        if (piece) piece->behaviour->Init();
}
void Cell::ResetStep() {
    for (const Ref<Element>* piece : {&element_, &topElement, &lastElement, &bottomElement})
        if (*piece) (*piece)->ResetStep();
}
std::string Cell::PrintCellRowAndCol() const { return fmt::format("({}, {})", col, row); }

}  // namespace Match3Core
