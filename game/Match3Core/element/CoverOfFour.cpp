#include "game/Match3Core/element/CoverOfFour.h"

#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

void CoverOfFour::Rest(float seconds) {
    element->SetMoving(true);
    HoldTurn(seconds, [piece = engine::Ref<Element>(element)] { piece->SetMoving(false); });
}

void CoverOfFour::Gone() {
    std::vector<Cell*> cells =
        GetHaveElementAndCellTool::GetTopElementCellArrayFromTopCell(*element->board, element->row, element->col);
    cells.push_back(element->GetCurrentCell());
    for (Cell* cell : cells) {
        if (!cell->element || !cell->element->IsNoInit()) continue;
        cell->element->Destroy();
        cell->SetElement({});
    }
}

}  // namespace Match3Core
