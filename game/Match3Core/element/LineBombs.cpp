#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/BlastViews.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {

/// One half of a line, from the blast outwards.
struct Side {
    int step;
    bool grass;  // grass that was met is carried on to the end
    bool open = true;
};

void RemoveLine(Board& board, int row, int col, bool isRow, bool grassFlag, ElementType from) {
    Cell& center = board.At(row, col);
    ShowShockwave(board, center, isRow);
    if (from >= ElementType::None) ShowRocket(board, center, isRow);

    const bool solid = center.HaveBox() || center.HaveButton() || center.HaveTreasure();
    if (center.HaveHoney() || solid) grassFlag = false;
    const BombInfo blast{.type = isRow ? ElementDealType::HorizontalBomb : ElementDealType::VerticalBomb,
                         .bombColOrRow = isRow ? row : col};
    RemoveElementListMessage hits{.board = &board, .delayTime = 0.02f, .delayStartTime = 0.1f, .removeFromType = from};
    engine::RecycledList<WallRemoveInfo> walls;
    const auto hit = [&](Cell& cell, bool grass) {
        hits.list.push_back({.cell = &cell, .grassFlag = grass, .bombInfo = blast, .isCollect = true});
        for (Direction side :
             isRow ? std::array{Direction::Right, Direction::Left} : std::array{Direction::Up, Direction::Down})
            walls.push_back({&cell, side});
    };

    if (const Ref<Element>& piece = center.element; piece && !piece->IsMoving() && !piece->removed) {
        if (piece->IsBomb()) piece->SetMoving(true);  // it stays until its own hit
        hit(center, grassFlag);
    }
    const int last = isRow ? board.levelColEnd : board.levelRowEnd;
    Side sides[] = {{-1, grassFlag}, {1, grassFlag}};
    for (int distance = 1; distance <= last; ++distance)
        for (Side& side : sides) {
            const int r = isRow ? row : row + side.step * distance, c = isRow ? col + side.step * distance : col;
            if (!side.open || !board.IsInCurrentArea(r, c)) continue;
            Cell& cell = board.At(r, c);
            side.grass = side.grass || (cell.isHavaGrass && !cell.HaveHoney() && !solid);
            hit(cell, side.grass);
            // A nut shields what lies behind it, but only from the first blast.
            if (const Ref<Element>& piece = cell.element;
                piece && piece->IsShell() && cell.isTopElementClear() && !piece->isReadyToRemove && !piece->removed) {
                piece->isReadyToRemove = true;
                side.open = false;
            }
        }
    DealElementTool::RemoveWallList(std::move(walls));
    DealElementTool::RemoveElementList(std::move(hits));
}

}  // namespace

void DealElementTool::RemoveRow(Board& board, int row, int col, bool grassFlag, ElementType from) {
    RemoveLine(board, row, col, true, grassFlag, from);
}
void DealElementTool::RemoveCol(Board& board, int row, int col, bool grassFlag, ElementType from) {
    RemoveLine(board, row, col, false, grassFlag, from);
}

/// The rocket that flies left and right.
class RowBombBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState& hit) override {
        DealElementTool::RemoveRow(*hit.board, hit.cell->row, hit.cell->col, hit.grassFlag);
        PlaySound("sound_rocket");
        BombFired(ElementType::HorizontalBomb);
    }
};
BEHAVIOUR(RowBombBehaviour)

/// The rocket that flies up and down.
class ColBombBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState& hit) override {
        DealElementTool::RemoveCol(*hit.board, hit.cell->row, hit.cell->col, hit.grassFlag);
        PlaySound("sound_rocket");
        BombFired(ElementType::VerticalBomb);
    }
};
BEHAVIOUR(ColBombBehaviour)

}  // namespace Match3Core
