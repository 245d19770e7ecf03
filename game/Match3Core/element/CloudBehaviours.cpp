#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Drifts over a colour piece at the end of every turn that left all white clouds alone. Each counts for its goal as it
/// comes and as it goes.
class WhiteCloudBehaviour : public LayeredBehaviour {
    void InitRenderer(const InitRenderInfo&) override { TargetTool::AddToTarget(ElementType::Cloud_0); }
    const char* Sound(int) const override { return "cloud_match"; }
    void Struck(const MatchState&, int) override {
        Match3Logic& logic = *Match3Logic::Instance();
        logic.isDestroyWhiteCloud = logic.isDestroyBlackCloud = true;
    }
};
BEHAVIOUR(WhiteCloudBehaviour)

/// Grows and darkens its neighbours instead. Only those of the level file count.
class BlackCloudBehaviour : public LayeredBehaviour {
    const char* Sound(int) const override { return "cloud_match"; }
    void Struck(const MatchState&, int) override { Match3Logic::Instance()->isDestroyBlackCloud = true; }
    void Gone() override {
        TargetTool::UpdateTargetState(*element->board, ElementType::Cloud_1, element->position, ElementType::Cloud_1);
    }
};
BEHAVIOUR(BlackCloudBehaviour)

}  // namespace Match3Core
