#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// Spills its juice over the floor around it when it breaks.
class JuiceBottleBehaviour : public LayeredBehaviour {
    void Trigger(MatchState&) override {
        Process({.delay = 0.3f, .leaving = Leaving::AtTheLast}, Message::ProcessPlate,
                &JuiceBottleBehaviour::PinataRender);
    }
    void PinataRender(const Hit&) { ShowLevel(); }
    void Gone() override { GenerateJuice(*element->board, element->row, element->col); }

    static void GenerateJuice(Board& board, int row, int col) {
        std::vector<Cell*> cells{&board.At(row, col)};
        for (Cell* around : GetHaveElementAndCellTool::GetAroundCells(board, row, col))
            for (Cell* near : GetHaveElementAndCellTool::GetCellAround4(board, around->row, around->col))
                if (near->element && (near->element->IsStandard() || near->element->IsBomb())) cells.push_back(near);
        for (Cell* cell : ProcessTool::DelReapet(cells))
            if (!cell->bottomElement) cell->InsertBottomElement(ElementType::Juice);
    }
};
BEHAVIOUR(JuiceBottleBehaviour)

}  // namespace Match3Core
