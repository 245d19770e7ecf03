#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// Stands in the cells that a larger piece covers besides its own, and hands its hits on.
class NoInitBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState& hit) override {
        Cell* anchor = hit.cell;
        if (!anchor->topElement)
            anchor = GetHaveElementAndCellTool::GetTopElementCellArrayFromNoInit(*hit.board, anchor->row, anchor->col);
        if (!anchor || !anchor->topElement) return;
        hit.cell = anchor;
        hit.element = anchor->topElement;
        hit.element->behaviour->Trigger(hit);
    }
};
BEHAVIOUR(NoInitBehaviour)

}  // namespace Match3Core
