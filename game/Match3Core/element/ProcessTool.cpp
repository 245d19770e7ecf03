#include "game/Match3Core/element/ProcessTool.h"

#include "engine/core/Random.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::ProcessTool {

using engine::Random;
using engine::Ref;

namespace {
/// The blast hits that cell itself.
bool Reaches(const BombInfo& bomb, const Cell& cell) {
    switch (bomb.type) {
        case ElementDealType::HorizontalBomb: return cell.row == bomb.bombColOrRow;
        case ElementDealType::VerticalBomb: return cell.col == bomb.bombColOrRow;
        case ElementDealType::AreaBomb:
            return cell.col >= bomb.posLeftUP.x && cell.col <= bomb.posRightDown.x && cell.row <= bomb.posLeftUP.y &&
                   cell.row >= bomb.posRightDown.y;
        case ElementDealType::FlyBomb:
            return std::abs(cell.row - bomb.middle.y) + std::abs(cell.col - bomb.middle.x) <= 1;
        default: return false;
    }
}
}  // namespace

engine::Vec3 GetPositionByDirection(const Board& board, int row, int col, Direction dir) {
    if (dir > Direction::Down) return engine::Vec3(0);
    const IntVector2 step = StepOf(dir);
    return GetPosition(board, row - step.y, col - step.x);
}

void ProcessRound(Board& board, Cell& cell, const std::optional<BombInfo>& bomb, ElementType type) {
    DebugUtils::Log(DebugType::Other, "[Round]: ({0}, {1})", cell.col, cell.row);
    RemoveElementListMessage hits{.board = &board};
    for (Cell* near : MatchTool::GetCellAround4WithoutWall(board, cell.row, cell.col)) {
        const bool minds = bomb ? !Reaches(*bomb, *near) && near->GetIsCanRemoveByRoundOfBombRange(bomb->type)
                                : near->GetIsCanRemoveByRoundOfNormalRange();
        if (minds) hits.list.push_back({.cell = near, .RemoveFrom = type, .isCollect = true});
    }
    if (!hits.list.empty()) DealElementTool::RemoveElementList(std::move(hits));
}

void ProcessGrass(Board& board, Cell& cell) {
    if (cell.isHavaGrass) return;
    cell.isHavaGrass = true;
    cell.InsertBottomElement(ElementType::Grass);
    PlaySound("laying_lawn");
}

// --- things that are collected ---

namespace {
/// Counts a piece, which flies to its goal, and frees its place.
void Collect(Board& board, const Ref<Element>& piece) {
    Cell& cell = *piece->GetCurrentCell();
    TargetTool::UpdateTargetState(board, piece->color, 0, piece);
    piece->Destroy();
    if (cell.element == piece) cell.SetElement({});
}
}  // namespace

void ProcessJewel(Board& board, Cell& cell) {
    if (!cell.isTail || !cell.element) return;
    --board.JewelNum;
    PlaySound("collect_ring");
    Collect(board, cell.element);
    if (board.IsInCurrentArea(cell.row, cell.col))
        MessageDispatcher::SendMessage(MessageDispatcherType::RemoveOneJewel, board);
}

void ProcessButterFly(Board& board, const Ref<Element>& butterfly) { Collect(board, butterfly); }

void ProcessCat(Board& board, Cell& cell) {
    const Ref<Element> cat = cell.element;
    TargetTool::UpdateTargetState(board, ElementType::Cat, 0, cat);
    if (cat->IsIceCube()) TargetTool::UpdateTargetState(board, ElementType::IceCube_0);  // which goes with it
    cat->removed = true;
    UpdateManager::Instance().Start([](Cell& cell, Ref<Element> cat, Hold hold) -> engine::Routine {
        co_await Wait(0.4f);
        cat->Destroy();
        if (cell.element == cat) cell.SetElement({});
    }(cell, cat, Hold(Match3Logic::Instance()->BlockCount, "cat")));
}

IntVector2 SizeOfCollectable(int type) {
    switch (type) {
        case ElementType::Collect_1_2: return {1, 2};
        case ElementType::Collect_2_4: return {2, 4};
        case ElementType::Collect_3_6: return {3, 6};
        case ElementType::Collect_2_1: return {2, 1};
        case ElementType::Collect_4_2: return {4, 2};
        case ElementType::Collect_6_3: return {6, 3};
        default: return {0, 0};
    }
}

void GetIceCollectNum(Board& board) {
    for (Cell& anchor : board.Cells()) {
        if (!anchor.HaveVase()) continue;
        const IntVector2 size = SizeOfCollectable(anchor.lastElement->color);
        bool covered = false;
        for (int row = anchor.row; row > anchor.row - size.y; --row)
            for (int col = anchor.col; col < anchor.col + size.x; ++col) {
                const Cell* cell = board.GetCell({col, row});
                covered |= cell && cell->bottomElement;
            }
        if (covered) continue;
        TargetTool::UpdateTargetState(board, anchor.lastElement->type, 0, anchor.lastElement);
        anchor.lastElement->Destroy();
        anchor.lastElement = nullptr;
    }
}

// --- questions about the area in play ---

bool CheckAllGrassFinished(Board& board) {
    bool all = true;
    board.EachInArea([&](Cell& cell) { all &= cell.empty || cell.isHavaGrass; });
    return all;
}
bool CheckButterIsNone(Board& board) {
    bool none = true;
    board.EachInArea([&](Cell& cell) { none &= cell.empty || !cell.HaveButterfly(); });
    return none;
}
std::vector<Cell*> GetTreasures(Board& board) {
    std::vector<Cell*> treasures;
    for (int col = board.levelColStart; col <= board.levelColEnd; ++col)
        for (int row = board.levelRowStart; row <= board.levelRowEnd; ++row)
            if (Cell& cell = board.At(row, col); !cell.empty && cell.HaveTreasure()) treasures.push_back(&cell);
    return treasures;
}

std::vector<Cell*> GetTargetCellList(Board& board, int targetNum) {
    std::vector<Cell*> cells;
    if (targetNum < 1) return cells;
    board.EachInArea([&](Cell& cell) {
        const Ref<Element>& piece = cell.element;
        if (!cell.isBlocked && cell.isTopElementClear() && piece && piece->IsStandard() && !piece->HaveFlag() &&
            piece->IsStill())
            cells.push_back(&cell);
    });
    if (int(cells.size()) >= targetNum) ListRandom(cells).resize(targetNum);
    for (Cell* cell : cells) cell->isBlocked = true;
    return cells;
}

// --- clouds and juice that spread at a turn's end ---

namespace {
template <class Condition> std::vector<Cell*> CellsWhere(Board& board, Condition condition) {
    std::vector<Cell*> cells;
    board.EachInArea([&](Cell& cell) {
        if (condition(cell)) cells.push_back(&cell);
    });
    return cells;
}

/// The neighbours of some cells; one beside two of them comes twice.
template <class Visit> void EachBeside(Board& board, const std::vector<Cell*>& cells, Visit visit) {
    for (const Cell* cell : cells)
        for (Cell* near : GetHaveElementAndCellTool::GetCellAround4(board, cell->row, cell->col))
            if (near->element) visit(*near);
}

/// Any of the colour pieces, or any special piece when there are none.
struct Choice {
    std::vector<Cell*> pieces, bombs;
    void Add(Cell& cell) {
        if (cell.element->IsStandard())
            pieces.push_back(&cell);
        else if (cell.element->IsBomb())
            bombs.push_back(&cell);
    }
    Cell* Pick() const {
        const auto& from = pieces.empty() ? bombs : pieces;
        return from.empty() ? nullptr : Random::Play().Pick(from);
    }
};
}  // namespace

void GetCloudCount(Board& board) {
    Match3Logic& logic = *Match3Logic::Instance();
    logic.currentBlackCloudNum = logic.currentWhiteCloudNum = 0;
    board.EachInArea([&](Cell& cell) {
        logic.currentBlackCloudNum += cell.HaveBlackCloud();
        logic.currentWhiteCloudNum += cell.HaveWhitCloud();
    });
}

// What a cloud covers is gone: a goal may need the ice around a piece.
Cell* GetWhiteCloudTarget(Board& board) {
    Choice choice;
    EachBeside(board, CellsWhere(board, [](Cell& cell) { return cell.HaveWhitCloud(); }), [&](Cell& near) {
        if (near.isTopElementClear() && !near.element->IsIceCube()) choice.Add(near);
    });
    return choice.Pick();
}

std::vector<Cell*> GetBlackCloudTarget(Board& board) {
    const auto clouds = [&](ElementType size) {
        return CellsWhere(board, [&](Cell& cell) { return cell.HaveBlackCloud() && cell.element->color == size; });
    };
    std::vector<Cell*> targets = clouds(ElementType::Cloud_1), big = clouds(ElementType::Cloud_2), pieces;
    if (targets.empty() && big.empty()) DebugUtils::LogError(DebugType::Other, "场上没有乌云！");
    ListRandom(big);
    if (ListRandom(targets).size() > 1) return targets;
    // With few small clouds the big ones spread, first to white clouds beside them.
    EachBeside(board, big, [&](Cell& near) {
        if (!near.isTopElementClear() || near.element->IsIceCube()) return;
        if (near.element->IsStandard())
            pieces.push_back(&near);
        else if (near.HaveWhitCloud() && std::ranges::find(targets, &near) == targets.end())
            targets.push_back(&near);
    });
    if (targets.size() < 3) {
        ListRandom(pieces);
        targets.insert(targets.end(), pieces.begin(), pieces.end());
    }
    return targets;
}

Cell* GetJuiceTarget(Board& board) {
    Choice choice;
    EachBeside(board, CellsWhere(board, [](Cell& cell) { return cell.HaveJuice(); }), [&](Cell& near) {
        if (!near.HaveJuice()) choice.Add(near);
    });
    return choice.Pick();
}

}  // namespace Match3Core::ProcessTool
