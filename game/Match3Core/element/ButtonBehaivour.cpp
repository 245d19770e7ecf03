#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// Buttons side by side hang together: the last layer of one takes the whole group along.
class ButtonBehaivour : public LayeredBehaviour {
    static constexpr int ropeBreaks = 40000010;
    static constexpr std::pair<Direction, float> sides[] = {// with the angle of a rope to there
                                                            {Direction::Left, 180},
                                                            {Direction::Right, 0},
                                                            {Direction::Up, 90},
                                                            {Direction::Down, -90}};

    /// Two neighbours share one rope, which hangs at the one that is shown first.
    void InitRenderObj(const engine::Ref<engine::Object>&) override {
        for (const auto& [side, angle] : sides) {
            const Cell* near = element->GetCurrentCell()->BesideOnBoard(side);
            if (!near || !near->HaveButton() || Xian(side)) continue;
            Xian(side) = PieceView::Attach(element, "effects/pieces/Shengzi");
            Xian(side)->SetLocalAngles({0, 0, angle});
            static_cast<ButtonBehaivour&>(*near->element->behaviour)
                .Xian(BoardPathManager::GetOppositeDirection(side)) = Xian(side);
        }
    }
    engine::Ref<engine::Object>& Xian(Direction side) {
        return *std::array{&LeftXian, &RightXian, &UpXian, &DownXian}[int(side)];
    }

    void Trigger(MatchState&) override {
        if (!Process({.warns = true}, Message::ProcessButton, &ButtonBehaivour::ProcessRender)) return;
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
        for (const auto& [side, angle] : sides)
            if (Xian(side)) Xian(side)->SetActive(false);
    }

    void ProcessRender(const Hit& hit) {
        Punch(element, [this, hit] {
            Break(hit, hit.effectType > ElementType::Button_2 ? "wood_match_rope" : "wood_match", hit.effectType);
            if (!IsCanDestroy()) return;
            for (const auto& [side, angle] : sides) {
                if (!Xian(side)) continue;
                ShowEffect(ropeBreaks, *element->board, hit.position, 0.6f, angle);
                Destroy(Xian(side));
            }
        });
    }
    void Gone() override {}  // no goal

    engine::Ref<engine::Object> LeftXian, RightXian, UpXian, DownXian;  // the ropes
};
BEHAVIOUR(ButtonBehaivour)

}  // namespace Match3Core
