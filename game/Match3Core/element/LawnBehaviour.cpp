#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// A floor that is mown by what is removed above it. From level 11 on the goal is all the lawn that comes onto the
/// board.
class LawnBehaviour : public LayeredBehaviour {
    void InitRenderer(const InitRenderInfo&) override {
        if (Match3Logic::Instance()->levelData.level > 10) TargetTool::AddToTarget(ElementType::Lawn_0, elementLevel);
    }
    bool Accepts(const MatchState&) const override {
        const engine::Ref<Element>& above = element->GetCurrentCell()->element;
        return above && !above->IsNoInit();
    }
    bool MindsWholeBlocks() const override { return false; }
    float Delay() const override { return 0.3f; }
    const char* Sound(int) const override { return "ice_match"; }
    void Struck(const MatchState&, int) override {
        TargetTool::UpdateTargetState(*element->board, ElementType::Lawn_0);
    }
    void Gone() override {}  // every layer has counted
};
BEHAVIOUR(LawnBehaviour)

}  // namespace Match3Core
