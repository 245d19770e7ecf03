#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// Spills its juice over the floor around it when it breaks.
class JuiceBottleBehaviour : public LayeredBehaviour {
    bool Accepts(const MatchState&) const override { return !element->removed; }
    float Delay() const override { return 0.3f; }
    void Gone() override {
        Board& board = *element->board;
        const auto spill = [](Cell& cell) {
            if (!cell.bottomElement) cell.InsertBottomElement(ElementType::Juice);
        };
        spill(*element->GetCurrentCell());
        for (Cell* around : GetHaveElementAndCellTool::GetAroundCells(board, element->row, element->col))
            for (Cell* near : GetHaveElementAndCellTool::GetCellAround4(board, around->row, around->col))
                if (near->element && (near->element->IsStandard() || near->element->IsBomb())) spill(*near);
    }
};
BEHAVIOUR(JuiceBottleBehaviour)

}  // namespace Match3Core
