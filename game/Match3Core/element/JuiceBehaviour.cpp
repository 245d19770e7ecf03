#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Flows on below a neighbouring piece at the end of every turn that left it alone.
class JuiceBehaviour : public LayeredBehaviour {
    void InitRenderer(const InitRenderInfo&) override {
        ++Match3Logic::Instance()->currentJuiceNum;
        TargetTool::AddToTarget(ElementType::Juice);
        element->hidden = true;  // all juice is drawn as one, by the JuiceBoardRenderer
    }
    bool MindsWholeBlocks() const override { return false; }
    float Delay() const override { return 0.3f; }
    void Struck(const MatchState&, int) override {
        --Match3Logic::Instance()->currentJuiceNum;
        Match3Logic::Instance()->isDestroyJuice = true;
    }
};
BEHAVIOUR(JuiceBehaviour)

}  // namespace Match3Core
