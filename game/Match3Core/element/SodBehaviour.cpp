#include "engine/core/World.h"
#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

/// A roll of turf. Its last hit unrolls it both ways along its row or column, and lawn lies wherever it went.
class SodBehaviour : public LayeredBehaviour {
    static constexpr float pace = 0.2f;  // seconds a cell
    bool MindsWholeBlocks() const override { return false; }
    float Delay() const override { return 0.65f; }
    void Struck(const MatchState&, int) override {
        element->GetCurrentCell()->DestroyBlock = false;
        if (!IsCanDestroy()) return;
        PlaySound("laying_lawn");
        const bool vertical = element->type >= ElementType::SodVertical_X;
        for (Direction way :
             vertical ? std::array{Direction::Up, Direction::Down} : std::array{Direction::Right, Direction::Left})
            UpdateManager::Instance().Start(Unroll(*element->board, *element->GetCurrentCell(), way, element->type,
                                                   Hold(Match3Logic::Instance()->BlockCount, "sod")));
    }
    static void Lay(Cell& cell) {
        if (!cell.CantSetSod()) cell.InsertBottomElement(ElementType::Lawn_0);
    }
    static engine::Routine Unroll(Board& board, Cell& start, Direction way, ElementType picture, Hold hold) {
        std::vector<Cell*> cells;
        for (Cell* cell = &start;
             (cell = GetHaveElementAndCellTool::GetCell(board, way, cell->row, cell->col)) && !cell->empty;)
            cells.push_back(cell);
        if (cells.empty()) co_return;
        for (Cell* cell : cells) cell->CanDoDrop = false;
        const Ref<engine::Object> roll = ShowPicture(picture, board, board.GetPosition(start.row, start.col), 0);
        if (roll) {
            engine::TweenGroup& tweens = UpdateManager::Instance().tweens;
            const float time = pace * float(cells.size());
            engine::Tween::MoveLocal(roll, board.GetPosition(cells.back()->row, cells.back()->col))
                .Over(time)
                .In(tweens);
            engine::Tween::Scale(roll, 0.3f).Over(time).Ease(engine::Ease::InQuad).In(tweens);
        }
        for (Cell* cell : cells) {
            co_await Wait(pace);
            cell->CanDoDrop = true;
            Lay(*cell);
        }
        Destroy(roll);
        for (Cell* cell : cells)
            if (!cell->element) DropAndMoveTool::CheckUpDrop(board, *cell);
    }
    void Gone() override {
        Lay(*element->GetCurrentCell());
        LayeredBehaviour::Gone();
    }
};
BEHAVIOUR(SodBehaviour)

}  // namespace Match3Core
