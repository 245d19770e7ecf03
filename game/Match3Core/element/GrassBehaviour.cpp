#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// A floor that is never removed: matches that touch it carry it on, until it covers the board.
class GrassBehaviour : public ElementBehaviour {
public:
    bool MindsHits() const override { return false; }
    void Trigger(MatchState& hit) override { ProcessTool::ProcessGrass(*hit.board, *hit.cell); }
    void InitRenderer(const InitRenderInfo& made) override {
        element->GetCurrentCell()->isHavaGrass = true;
        if (made.board->isBuilt)
            TargetTool::UpdateTargetState(*made.board, ElementType::Grass);
        else
            TargetTool::AddToTarget(ElementType::Grass, -1);  // it lay there from the start
    }
};
BEHAVIOUR(GrassBehaviour)

}  // namespace Match3Core
