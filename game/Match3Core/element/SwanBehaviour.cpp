#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {
void Strike(Cell& cell) {
    cell.DestroyBlock = true;
    DealElementTool::RemoveElement(cell.board, {.cell = &cell, .delay = 0.2f});
}
}  // namespace

/// Swims along its lake to its house. Hits give it steps, which it takes when the turn has come to rest: it changes
/// places with the pieces in its way and clears what cannot move.
class SwanBehaviour : public ElementBehaviour {
    static constexpr int most = 7;
    void Trigger(MatchState&) override {
        element->FindFishCount = std::min(element->FindFishCount + 1, most);
        PlaySound("nut_match");
        ShowShake(element, {0, 0.1f, 0});
    }
    void Walk() override {
        UpdateManager::Instance().Start(Swim(element, Hold(Match3Logic::Instance()->BlockCount, "swan")));
    }

    static engine::Routine Swim(Ref<Element> swan, Hold hold) {
        Board& board = *swan->board;
        std::vector<Cell*> left;
        while (swan && swan->FindFishCount > 0) {
            --swan->FindFishCount;
            Cell& from = *swan->GetCurrentCell();
            Cell& to = *from.CatNextCell;
            from.CanDoDrop = to.CanDoDrop = false;
            if (!to.isTopElementClear()) Strike(to);
            const bool home = to.isCat();
            Ref<Element> other;  // it takes the swan's place
            if (home)
                ProcessTool::ProcessCat(board, to);
            else if (to.IsElemCanSwitch())
                other = to.element;
            else
                Strike(to);
            if (other) other->SetMoving(true);
            left.push_back(&from);
            swan->scale.x = to.col > from.col ? -1 : 1;
            const engine::Vec3 start = board.GetPosition(from.row, from.col), end = board.GetPosition(to.row, to.col);
            for (float time = 0; time < 0.3f; time += UpdateManager::step) {
                co_await engine::NextFrame();
                const float part = std::min(1.0f, time / 0.3f);
                swan->Place(glm::mix(start, end, part));
                if (other) other->Place(glm::mix(end, start, part));
            }
            if (other) other->SetMoving(false);
            co_await Wait(0.2f);
            from.CanDoDrop = to.CanDoDrop = true;
            if (home) {
                swan->Destroy();
                from.SetElement({});
                DropAndMoveTool::CheckUpDrop(board, to);
                break;
            }
            if (!other && to.element) {
                to.element->Destroy();
                to.Leave();
            }
            to.Exchange(from);
            swan->Place(end);
            if (other)
                other->Place(start);
            else
                DropAndMoveTool::CheckUpDrop(board, from);
        }
        for (Cell* cell : left)
            if (cell->element && RemoveMatchTool::RemoveMatch(board, cell->element) == ElementType::None)
                DropAndMoveTool::CheckDrop(board, *cell);
    }
};
BEHAVIOUR(SwanBehaviour)

}  // namespace Match3Core
