#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"

namespace Match3Core {

/// The first hit opens its doors, each further one takes a cup.
class TeaCabinetBehaviour : public CoverOfFour {
    static constexpr int cups = 10, breaks = 60500000;
    static constexpr float delay = 0.4f;

    void InitRenderObj(const engine::Ref<engine::Object>&) override {
        ViewOf<StandByTeaCabinet>(*element)->ShowAllTeaCabinet(elementLevel);
    }
    void Trigger(MatchState& hit) override {
        DebugUtils::Log(DebugType::Other, "[TeaCabinet] ({0}, {1})", element->row, element->col);
        const int had = elementLevel;
        if (element->moving() || !Process({.delay = delay, .leaving = Leaving::Never})) return;
        if (had > cups) Rest(delay);
        // One that is cleared at once gives all its cups: the goal waits for them.
        for (int index = had - 1; index >= elementLevel; --index) {
            RenderManager::AddMessageToRenderList(Message::ProcessTeaCabinet,
                                                  Payload::ProcessTeaCabinet{element, index}, &ProcessRender);
            if (index < cups)
                HoldTurn(delay,
                         [board = hit.board, type = element->type] { TargetTool::UpdateTargetState(*board, type); });
        }
    }
    static void ProcessRender(const Payload::ProcessTeaCabinet& hit) {
        DebugUtils::Log(DebugType::Other, hit.index);
        if (const auto cabinet = ViewOf<StandByTeaCabinet>(*hit.element))
            cabinet->HideTeaCabinet(*hit.element->board, hit.index);
    }
    void Gone() override {
        CoverOfFour::Gone();
        PlaySound("ice_match");
        ShowEffect(breaks, *element->board, Middle(), 0.6f);
    }
};
BEHAVIOUR(TeaCabinetBehaviour)

}  // namespace Match3Core
