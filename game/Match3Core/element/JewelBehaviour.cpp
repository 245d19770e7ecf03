#include "engine/animation/Skeleton.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"

namespace Match3Core {

/// Falls with the colour pieces and is collected at the end of its way; no hit moves it.
class JewelBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState& hit) override {
        ProcessTool::ProcessJewel(*hit.board, *hit.cell);
        CloseSkeleton();
    }
    bool MindsHits() const override { return false; }  // at its goal it is gone already
    /// It glitters no more.
    void CloseSkeleton() {
        if (skeletonAnim) skeletonAnim->SetActive(false);
    }
    void InitRenderer(const InitRenderInfo& made) override { ++made.board->JewelNum; }
};
BEHAVIOUR(JewelBehaviour)

/// No hit reaches it: it flies off when the honey over it is gone.
class ButterFlyBehaviour : public ElementBehaviour {
    bool MindsHits() const override { return false; }
};
BEHAVIOUR(ButterFlyBehaviour)

}  // namespace Match3Core
