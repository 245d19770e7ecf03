#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/Throws.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Grows with every hit; in full bloom it throws three flowers and begins anew.
class FlowerpotBehaviour : public ElementBehaviour {
    static constexpr int MAXLEVEL = 3, flowers = 3;
    void Trigger(MatchState& hit) override {
        if (element->removed) return;  // it still shows a hit
        hit.cell->DestroyBlock = false;
        Board& board = *element->board;
        Upgrade(1);
        if (elementLevel == MAXLEVEL) {
            Downgrade(false, MAXLEVEL - 1);
            for (Cell* target : ProcessTool::GetTargetCellList(board, flowers))
                Throws::Throw(board, element->position, *target, ElementType::Standard_1, 0.4f);
        }
        PlaySound("muju");
        element->removed = true;
        UpdateManager::Instance().Start([](engine::Ref<Element> pot, Hold hold) -> engine::Routine {
            for (float time = 0; time < 0.4f; time += UpdateManager::step) {
                pot->scale = engine::Vec3(1 + 0.15f * std::sin(time / 0.4f * 3.14159f));
                co_await engine::NextFrame();
            }
            pot->scale = engine::Vec3(1);
            pot->removed = false;
        }(element, Hold(Match3Logic::Instance()->BlockCount, "flowerpot")));
    }
};
BEHAVIOUR(FlowerpotBehaviour)

}  // namespace Match3Core
