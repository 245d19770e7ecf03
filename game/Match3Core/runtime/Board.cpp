#include "game/Match3Core/runtime/Board.h"

#include "engine/core/Random.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Vec2;
using engine::Vec3;

Board::Board(const BoardData& data, int index)
    : data(data),
      index(index),
      MaxRow(data.height),
      MaxCol(data.width),
      offsetx(-CellSize / 2 * float(data.width - 1)),
      offsety(-CellSize / 2 * float(data.height - 1)),
      movingCount(&Match3Logic::SomethingChanged),
      falls(*this) {
    for (int row = 0; row < MaxRow; ++row)
        for (int col = 0; col < MaxCol; ++col) cells_.emplace_back(*this, row, col);
}

Board::~Board() { DestroyPieces(); }

void Board::Reset() {
    DestroyPieces();
    falls.Clear();
    for (Cell& cell : cells_) {  // in their places, which views know
        const int row = cell.row, col = cell.col;
        std::destroy_at(&cell);
        std::construct_at(&cell, *this, row, col);
    }
    currArea = moveStep = JewelNum = FireTotalNum = FireCurrentNum = 0;
    canCheckAreaChange = canCheckMapChange = isBuilt = false;
    HeadCellCollect.clear();
    transporterCellDic.clear();
    catCellDic.clear();
    FishCellDic.clear();
    preDropElementTypes.clear();
    leavingBelt.clear();
}

/// Views may know them for a little longer.
void Board::DestroyPieces() {
    for (Cell& cell : cells_)
        for (const Ref<Element>& piece : {cell.bottomElement, cell.element, cell.topElement, cell.lastElement})
            if (piece) piece->Destroy();
}

Cell* Board::GetCell(IntVector2 at) {
    return at.x < 0 || at.y < 0 || at.x >= MaxCol || at.y >= MaxRow ? nullptr : &At(at.y, at.x);
}

Cell* Board::CellAt(Vec3 at) {
    return GetCell(
        {int(std::floor((at.x - offsetx) / CellSize + 0.5f)), int(std::floor((at.y - offsety) / CellSize + 0.5f))});
}

Direction Board::GetDirection(Pos from, Pos to) {
    if (to.y > from.y) return Direction::Up;
    if (to.x != from.x) return to.x > from.x ? Direction::Right : Direction::Left;
    return Direction::Down;
}

void Board::ChangePathTail(Cell& cell) {
    Cell* last = &cell;
    while (last && last->empty) last = last->PreCell;
    if (!last) return;
    cell.isTail = false;
    last->isTail = true;
}

void Board::ShowHint() {
    lastMoveTime = engine::Clock::Now() + 5 * engine::Clock::second;
    const engine::Date date = engine::Date::Of(lastMoveTime);
    DebugUtils::Log(DebugType::Other, "ShowHint {:02}:{:02}:{:02}", date.hour, date.minute, date.second);
}

void Board::SetArea(int index) {
    const Area& area = data.areaList.at(index);
    litBefore = std::exchange(currArea, index);
    levelColStart = area.start.x;
    levelColEnd = area.end.x;
    levelRowStart = area.end.y;
    levelRowEnd = area.start.y;
}

bool Board::IsInArea(int index, int row, int col) const {
    return index >= 0 && index < int(data.areaList.size()) && data.areaList[index].Has(row, col);
}

float Board::DarknessAt(int row, int col) const {
    const auto in = [&](int area) { return area == everywhere || IsInArea(area, row, col) ? 0.0f : 1.0f; };
    return std::lerp(in(litBefore), in(currArea), dimming);
}

bool Board::IsInAnyArea(int row, int col) const {
    for (size_t i = 0; i < data.areaList.size(); ++i)
        if (IsInArea(int(i), row, col)) return true;
    return false;
}

// --- colours without matches ---

/// Gives a free piece the first of the colours, in any order, that makes no match.
void Board::Recolor(Cell& cell, std::vector<int>& colors) {
    engine::Random::Play().Shuffle(colors);
    for (int color : colors) {
        cell.element->type = ElementType(color);
        cell.element->color = color;
        if (RemoveMatchTool::RemoveMatchCheck(*this, *cell.element, true).type == ElementType::None) return;
    }
}

void Board::RefreshBoard() {
    EachInArea([&](Cell& cell) {
        if (!cell.CheckIsCanSkipRefresh()) Recolor(cell, colorList);
    });
}

void Board::RandomOneCellToCreateCustomElement(ElementType type) {
    std::vector<Cell*> free = GetHaveElementAndCellTool::GetNormalCellList(*this);
    // The ice would go with its piece, uncounted, and a goal of ice could never be met.
    std::erase_if(free, [](const Cell* cell) { return cell->element->IsIceCube(); });
    if (free.empty()) return;
    Cell& cell = *engine::Random::Play().Pick(free);
    const Ref<Element> made = cell.InsertStandardElement(type);
    if (!made) return;
    made->color = -1;
    RenderManager::AddMessageToRenderList(RenderMessageType::CreateOneElementByDrop, [this, at = made->position] {
        PlaySound("to_boosters");
        ShowEffect(PoolType::CreateOneElementByDrop, *this, at, 2);
    });
    DropAndMoveTool::CheckDrop(*this, cell);
}

}  // namespace Match3Core
