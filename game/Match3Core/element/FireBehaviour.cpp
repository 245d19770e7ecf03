#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// A hit lights a cold one. Once all fires of the board burn, they burn away together.
class FireBehaviour : public ElementBehaviour {
    void InitRenderer(const InitRenderInfo& made) override {
        ++made.board->FireTotalNum;
        made.board->FireCurrentNum += made.color == ElementType::Fire_0;
    }
    void Trigger(MatchState& hit) override {
        if (!IsCanDestroy()) {
            Downgrade(false);
            ++hit.board->FireCurrentNum;
            elementWeight = -1;
            ShowEffect(ElementType::Fire_0, *hit.board, element->position, 0.6f);
        }
        UpdateManager::Instance().Start([](Board& board, Hold hold) -> engine::Routine {
            co_await Wait(0.3f);
            if (board.FireCurrentNum < board.FireTotalNum) co_return;
            for (Cell& cell : board.Cells()) {
                if (!cell.HaveFire()) continue;
                ShowEffect(ElementType::Fire_0, board, cell.element->position, 0.6f);
                cell.element->Destroy();
                cell.SetElement({});
                TargetTool::UpdateTargetState(board, ElementType::Fire_0);
            }
        }(*hit.board, Hold(Match3Logic::Instance()->BlockCount, "fire")));
    }
};
BEHAVIOUR(FireBehaviour)

}  // namespace Match3Core
