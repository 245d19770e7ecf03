#include "game/Match3Core/element/LayeredBehaviour.h"

#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

void LayeredBehaviour::Trigger(MatchState& hit) {
    if (IsMarkedForDestruction() || IsCanDestroy() || !Accepts(hit)) return;
    Cell& cell = *element->GetCurrentCell();
    const int before = element->color;
    Downgrade(MindsWholeBlocks() && std::exchange(cell.DestroyBlock, false));
    if (const char* sound = Sound(before)) PlaySound(sound);
    ShowHit(before);
    element->removed = true;  // what lies above waits
    Struck(hit, before);
    UpdateManager::Instance().Start(Finish(element, Hold(Match3Logic::Instance()->BlockCount, "obstacle")));
}

engine::Routine LayeredBehaviour::Finish(Ref<Element> piece, Hold hold) {
    co_await Wait(Delay());
    if (!piece) co_return;
    piece->removed = false;
    if (IsMarkedForDestruction()) co_return;
    Cell& cell = *piece->GetCurrentCell();
    if (!IsCanDestroy()) {
        if (cell.element == piece) DropAndMoveTool::CheckDrop(*piece->board, cell);
        co_return;
    }
    MarkedForDestruction(true);
    if (cell.element.Identity() == piece.Identity()) cell.SetElement({});
    for (Ref<Element>* layer : {&cell.topElement, &cell.bottomElement})
        if (layer->Identity() == piece.Identity()) *layer = nullptr;
    Gone();
}

void LayeredBehaviour::ShowHit(int before) {
    ShowEffect(before, *element->board, Middle(), 0.6f);
    if (IsCanDestroy()) return ShowPop(element, 0.2f);
    const Ref<Element> piece = element;
    engine::Tween::Value(0, 1,
                         [piece, middle = Middle() - element->position](float part) {
                             const float larger = 0.15f * std::sin(part * 3.14159f);
                             piece->scale = engine::Vec3(1 + larger);
                             piece->offset = -larger * middle;
                         })
        .Over(0.2f)
        .In(UpdateManager::Instance().tweens);
}

// Its code has fallen one level below the first of its family, which is the one that goals know.
void LayeredBehaviour::Gone() { TargetTool::UpdateTargetState(*element->board, element->color + levelCoefficient); }

}  // namespace Match3Core
