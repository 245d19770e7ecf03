#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

using engine::Ref;

/// Ice on the floor, up to three layers thick. Large collectables may lie below it.
class IceBehaviour : public LayeredBehaviour {
    void Trigger(MatchState&) override { ProcessIce(); }
    void ProcessIce() {
        Process({.wholeBlocks = false, .leaving = Leaving::Never}, Message::ProcessIce, &IceBehaviour::ProcessRender);
    }
    void ProcessRender(const Hit& hit) { Break(hit, "ice_match", hit.effectType); }
    void Gone() override { ProcessTool::GetIceCollectNum(*element->board); }
};
BEHAVIOUR(IceBehaviour)

/// A floor that is mown by what is removed above it. From level 11 on the goal is all the lawn that comes onto the
/// board.
class LawnBehaviour : public LayeredBehaviour {
    void InitRenderer(const InitRenderInfo&) override {
        if (Match3Logic::Instance()->levelData.level > 10) TargetTool::AddToTarget(ElementType::Lawn_0, elementLevel);
    }
    bool MindsHits() const override {
        const Ref<Element>& above = element->GetCurrentCell()->element;
        return above && !above->IsNoInit();
    }
    void Trigger(MatchState& hit) override {
        constexpr float delay = 0.3f;
        Cell& cell = *element->GetCurrentCell();
        if (!MindsHits()) return;
        if (!Process({delay, false, Leaving::AtTheLast}, Message::ProcessLawn, &LawnBehaviour::ProcessRender)) return;
        DebugUtils::Log(DebugType::Other, "ProcessLawn");
        HoldTurn(delay, [board = hit.board] { TargetTool::UpdateTargetState(*board, ElementType::Lawn_0); });
        if (IsCanDestroy()) cell.bottomElement = nullptr;
    }
    void ProcessRender(const Hit& hit) { Break(hit, "ice_match", hit.effectType); }
    void Gone() override { ProcessTool::GetIceCollectNum(*element->board); }  // every layer has counted
};
BEHAVIOUR(LawnBehaviour)

/// Flows on below a neighbouring piece at the end of every turn that left it alone.
class JuiceBehaviour : public LayeredBehaviour {
    void InitRenderer(const InitRenderInfo&) override {
        ++Match3Logic::Instance()->currentJuiceNum;
        TargetTool::AddToTarget(ElementType::Juice);
        element->hidden = true;  // all juice is drawn as one, by the JuiceBoardRenderer
        Ref<Element>& floor = element->GetCurrentCell()->bottomElement;
        if (floor && floor->type >= ElementType::TransporterJiao && floor->type <= ElementType::CatBian)
            track_ = std::exchange(floor, {});
    }
    void Trigger(MatchState&) override {
        if (!Process({.delay = 0.3f, .wholeBlocks = false})) return;
        --Match3Logic::Instance()->currentJuiceNum;
        Match3Logic::Instance()->isDestroyJuice = true;
        element->GetCurrentCell()->bottomElement = std::exchange(track_, {});
    }
    void Gone() override {
        LayeredBehaviour::Gone();
        ProcessTool::GetIceCollectNum(*element->board);
    }

    Ref<Element> track_;  // the lake or belt that it has flowed over, which stays
};
BEHAVIOUR(JuiceBehaviour)

}  // namespace Match3Core
