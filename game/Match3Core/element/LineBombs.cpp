#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/SpecialPieceBehaviour.h"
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
    int reach = 0;
};

void RemoveLine(Board& board, int row, int col, bool isRow, bool grassFlag, ElementType from) {
    Cell& center = board.At(row, col);
    engine::RecycledList<IntVector2> line{center.position()};
    board.EachInArea([&](Cell& cell) {
        if (&cell != &center && (isRow ? cell.row == row : cell.col == col)) line.push_back(cell.position());
    });
    DealElementTool::TriggerShockwaveEffect(board, line);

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

    if (const Ref<Element>& piece = center.element; piece && piece->IsStill()) {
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
            side.reach = distance;
            // A nut shields what lies behind it, but only from the first blast.
            if (const Ref<Element>& piece = cell.element;
                piece && piece->IsShell() && cell.isTopElementClear() && !piece->isReadyToRemove && !piece->removed) {
                piece->isReadyToRemove = true;
                side.open = false;
            }
        }
    if (from >= ElementType::None)
        RenderManager::AddMessageToRenderList(
            isRow ? RenderMessageType::HBombExplode : RenderMessageType::VBombExplode,
            Payload::BombExplode{center.Middle(), &board, sides[0].reach, sides[1].reach});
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

void DealElementTool::TriggerShockwaveEffect(Board& board, std::span<const IntVector2> explosionCells) {
    if (explosionCells.empty() || !RenderManager::Instance().shown) return;
    const IntVector2 origin = explosionCells.front();
    const bool isRow = std::ranges::all_of(explosionCells, [&](IntVector2 at) { return at.y == origin.y; });
    const bool isColumn = std::ranges::all_of(explosionCells, [&](IntVector2 at) { return at.x == origin.x; });
    const auto isBeside = [&](const Cell& cell) {
        if (isRow) return std::abs(cell.row - origin.y) == 1;
        if (isColumn) return std::abs(cell.col - origin.x) == 1;
        const auto distance = [&](IntVector2 at) {
            return std::max(std::abs(at.x - cell.col), std::abs(at.y - cell.row));
        };
        return distance(std::ranges::min(explosionCells, {}, distance)) == 1;
    };
    board.EachInArea([&](Cell& cell) {
        const Ref<Element>& piece = cell.element;
        if (!piece || !piece->IsStandard() || !piece->IsStill() || !isBeside(cell)) return;
        const int steps = std::abs(cell.row - origin.y) + std::abs(cell.col - origin.x);
        if (const auto plain = piece->behaviour.As<NormalElemBehaviour>())
            plain->PlayShockwavePunch(ProcessTool::GetPosition(board, origin.y, origin.x), 0.1f * float(steps) + 0.1f);
    });
}

/// The rocket that flies left and right.
class RowBombBehaviour : public SpecialPieceBehaviour {
    void GoOff(Board& board, Cell& cell, const MatchState& hit) override {
        DealElementTool::RemoveRow(board, cell.row, cell.col, hit.grassFlag);
        PlaySound("sound_rocket");
    }
};
BEHAVIOUR(RowBombBehaviour)

/// The rocket that flies up and down.
class ColBombBehaviour : public SpecialPieceBehaviour {
    void GoOff(Board& board, Cell& cell, const MatchState& hit) override {
        DealElementTool::RemoveCol(board, cell.row, cell.col, hit.grassFlag);
        PlaySound("sound_rocket");
    }
};
BEHAVIOUR(ColBombBehaviour)

}  // namespace Match3Core
