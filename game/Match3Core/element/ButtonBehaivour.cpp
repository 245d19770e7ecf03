#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// Buttons side by side hang together: the last layer of one takes the whole group along.
class ButtonBehaivour : public LayeredBehaviour {
    static constexpr int ropeBreaks = 40000010;

    /// Of each two neighbours the left or lower one holds the rope.
    void InitRenderObj(const engine::Ref<engine::Object>&) override {
        const auto tie = [&](Direction side, float angle) -> engine::Ref<engine::Object> {
            const Cell* near =
                GetHaveElementAndCellTool::GetCellInMaxMap(*element->board, side, element->row, element->col);
            if (!near || !near->HaveButton()) return {};
            const auto rope = PieceView::Attach(element, "effects/pieces/Shengzi");
            rope->SetLocalAngles({0, 0, angle});
            return rope;
        };
        if (!RightXian) RightXian = tie(Direction::Right, 0);
        if (!UpXian) UpXian = tie(Direction::Up, 90);
    }

    void Trigger(MatchState&) override {
        if (!Process({Message::ProcessButton})) return;
        elementWeight = 500 - 100 * elementLevel;
        if (!IsCanDestroy()) return;
        Board& board = *element->board;
        RemoveElementListMessage chain{.board = &board, .delayTime = 0.05f};
        for (Cell* near : GetHaveElementAndCellTool::GetCellAround4(board, element->row, element->col)) {
            if (!near->HaveButton() || std::exchange(near->element->isReadyToRemove, true)) continue;
            near->DestroyBlock = true;
            chain.list.push_back({.cell = near, .delay = 0.2f, .isCollect = true});
        }
        if (!chain.list.empty()) DealElementTool::RemoveElementList(std::move(chain));
    }

    void ProcessRender(const Hit& hit) override {
        Punch(element, [this, hit] {
            Break(hit, hit.effectType > ElementType::Button_2 ? "wood_match_rope" : "wood_match", hit.effectType);
            if (!IsCanDestroy()) return;
            for (const auto& rope : {RightXian, UpXian}) {
                if (!rope) continue;
                ShowEffect(ropeBreaks, *element->board, hit.position, 0.6f, rope->LocalAngles().z);
                Destroy(rope);
            }
        });
    }
    void Gone() override {}  // no goal

    engine::Ref<engine::Object> RightXian, UpXian;
};
BEHAVIOUR(ButtonBehaivour)

}  // namespace Match3Core
