#include "game/Match3Core/runtime/JuiceBoardRenderer.h"

#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/BoardView.h"

namespace Match3Core {

REGISTER(JuiceBoardRenderer)

void JuiceBoardRenderer::Show(Board& board) {
    juiceSlotsProvider.Init(board);
    slotSize = Board::CellSize;
    sortingOrder = BoardView::Floor;
    tilemap = engine::Assets::Get<BorderTilemap>("JuiceTilemap");
}

void JuiceBoardRenderer::Render() {
    if (juiceSlotsProvider.Refresh()) ShowBorder(juiceSlotsProvider);
}

engine::Vec2 JuiceBoardRenderer::JuiceSlotsProvider::StartPosition(float size) const {
    return engine::Vec2(ProcessTool::GetPosition(*board, 0, 0)) - size / 2;
}

RenderSlotsProvider::Slot JuiceBoardRenderer::JuiceSlotsProvider::GetSlot(IntVector2 position) const {
    const Cell* cell = board->GetCell(position);
    if (!cell || !IsOccupied(*cell)) return {position};
    return {position, true, BoardView::TintAt(*board, cell->row, cell->col)};
}

bool JuiceBoardRenderer::JuiceSlotsProvider::Refresh() {
    std::swap(allSlots, before_);
    allSlots.clear();
    for (const Cell& cell : board->Cells()) allSlots.push_back(GetSlot(cell.position()));
    return allSlots != before_;
}

}  // namespace Match3Core
