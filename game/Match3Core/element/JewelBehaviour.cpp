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
    /// It glitters no more.
    void CloseSkeleton() {
        if (skeletonAnim) skeletonAnim->SetActive(false);
    }
    void InitRenderer(const InitRenderInfo& made) override { ++made.board->JewelNum; }
};
BEHAVIOUR(JewelBehaviour)

/// No hit reaches it: it flies off when the honey over it is gone.
class ButterFlyBehaviour : public ElementBehaviour {};
BEHAVIOUR(ButterFlyBehaviour)

}  // namespace Match3Core
