#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// Buttons side by side hang together: the last layer of one takes the whole group along.
class ButtonBehaivour : public LayeredBehaviour, public Detailed {
    const char* Sound(int before) const override {
        return before > ElementType::Button_2 ? "wood_match_rope" : "wood_match";
    }
    void Struck(const MatchState&, int) override {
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
    void Gone() override {}  // no goal
    std::vector<Detail> Details() const override {
        std::vector<Detail> ropes;
        const auto tie = [&](Direction side, engine::Vec2 at, float angle) {
            const Cell* near =
                GetHaveElementAndCellTool::GetCellInMaxMap(*element->board, side, element->row, element->col);
            if (near && near->HaveButton()) ropes.push_back({"match3/rope", at, 0.34f, angle});
        };
        if (IsCanDestroy()) return ropes;
        tie(Direction::Right, {0.33f, 0}, 0);
        tie(Direction::Up, {0, 0.33f}, 90);
        return ropes;
    }
};
BEHAVIOUR(ButtonBehaivour)

}  // namespace Match3Core
