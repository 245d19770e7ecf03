#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

/// Every hit eats a slice.
class CakeBehaviour : public CoverOfFour {
    void InitRenderObj(const engine::Ref<engine::Object>&) override { ShowSlices(); }
    void Trigger(MatchState& hit) override {
        if (!Process({.wholeBlocks = false, .leaving = Leaving::Never})) return;
        TargetTool::UpdateTargetState(*hit.board, ElementType::Cake1);
        ShowSlices();
    }
    void ShowSlices() {
        if (const auto cake = ViewOf<Cake>(*element))
            while (cake->Left() > elementLevel) cake->CollectCake();
    }
};
BEHAVIOUR(CakeBehaviour)

}  // namespace Match3Core
