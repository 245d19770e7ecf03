#include "engine/animation/Skeleton.h"
#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/Throws.h"
#include "game/Match3Core/runtime/Effects.h"

namespace Match3Core {

/// Grows with every hit; in full bloom it throws three flowers and begins anew.
class FlowerpotBehaviour : public ElementBehaviour {
    static constexpr int MAXLEVEL = 3, flowers = 3;

    void Trigger(MatchState& hit) override {
        if (element->removed) return;  // it still shows a hit
        hit.cell->DestroyBlock = false;
        Process(*hit.board, element);
    }
    void Process(Board& board, const engine::Ref<Element>& pot) {
        pot->pictureCode = pot->color;
        Upgrade(1);
        if (elementLevel >= MAXLEVEL) {
            Downgrade(false, elementLevel - 1);
            for (Cell* target : ProcessTool::GetTargetCellList(board, flowers))
                Throws::Throw(board, pot->position, *target, ElementType::Standard_1, 0.4f);
        }
        RenderManager::AddMessageToRenderList(RenderMessageType::ProcessFlowerpot, [this, pot] {
            if (pot) ProcessRender();
        });
        pot->removed = true;
        HoldTurn(0.4f, [pot] { pot->removed = false; });
    }

    void InitRenderObj(const engine::Ref<engine::Object>&) override { ShowLevel(); }
    void ProcessRender() {
        PlaySound("muju");
        Punch(element, [this] { ShowLevel(); });
    }
    /// One hit before its bloom it can hardly wait.
    void ShowLevel() {
        element->pictureCode = 0;
        if (!skeletonAnim) return;
        skeletonAnim->SetActive(elementLevel == MAXLEVEL - 1);
        element->img->SetActive(elementLevel != MAXLEVEL - 1);
    }
};
BEHAVIOUR(FlowerpotBehaviour)

}  // namespace Match3Core
