#include "game/Match3Core/element/LayeredBehaviour.h"

#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Tween;

void HoldTurn(float seconds, std::function<void()> then) {
    UpdateManager::Instance().Start([](float seconds, std::function<void()> then, Hold hold) -> engine::Routine {
        co_await Wait(seconds);
        then();
    }(seconds, std::move(then), Hold(Match3Logic::Instance()->BlockCount, "obstacle")));
}

void Punch(const Ref<Element>& piece, std::function<void()> then) {
    constexpr float swollen = 1.15f;
    const auto scale = [piece](float size) { piece->scale = engine::Vec3(size); };
    UpdateManager::Instance()
        .GetSequence()
        .Append(Tween::Value(1, swollen, scale).Over(0.08f).Ease(engine::Ease::InCubic))
        .Call([piece, then = std::move(then)] {
            if (piece) then();
        })
        .Append(Tween::Value(swollen, 1, scale).Over(0.12f).Ease(engine::Ease::InCubic));
}

void ShowLevelOf(Element& piece) {
    if (piece.behaviour->IsCanDestroy())
        piece.hidden = true;
    else
        piece.pictureCode = 0;
}

bool LayeredBehaviour::Process(const Cycle& cycle) {
    if (IsCanDestroy()) {
        if (cycle.warns) Downgrade(false);
        return false;
    }
    const Ref<Element> piece = element;
    const int before = piece->color;
    Downgrade(cycle.wholeBlocks && std::exchange(piece->GetCurrentCell()->DestroyBlock, false));
    if (!piece->pictureCode && IsCanDestroy()) piece->pictureCode = before;
    if (cycle.leaving == Leaving::AtEveryHit || (cycle.leaving == Leaving::AtTheLast && IsCanDestroy()))
        piece->removed = true;
    HoldTurn(cycle.delay, [this, piece] {
        if (piece) Finish();
    });
    return true;
}

bool LayeredBehaviour::Process(const Cycle& cycle, Message message, std::function<void(const Hit&)> render) {
    const int before = element->color;
    if (!Process(cycle)) return false;
    if (!element->pictureCode) element->pictureCode = before;
    const Hit hit{element, element->position, ElementType(element->color + levelCoefficient)};
    RenderManager::AddMessageToRenderList(message, hit, [render = std::move(render)](const Hit& hit) {
        if (hit.element) render(hit);
    });
    return true;
}

void LayeredBehaviour::Survived() {
    Cell& cell = *element->GetCurrentCell();
    if (cell.element.Get() == element) DropAndMoveTool::CheckDrop(*element->board, cell);
}

void LayeredBehaviour::Finish() {
    const Ref<Element> piece = element;
    Cell& cell = *piece->GetCurrentCell();
    piece->removed = false;
    if (!IsCanDestroy()) return Survived();
    Going();
    MarkedForDestruction(true);
    if (cell.element.Identity() == piece.Identity()) cell.SetElement({});
    for (Ref<Element>* layer : {&cell.topElement, &cell.bottomElement})
        if (layer->Identity() == piece.Identity()) *layer = nullptr;
    Gone();
}

// Its code has fallen one level below the first of its family, which is the one that goals know.
void LayeredBehaviour::Gone() { TargetTool::UpdateTargetState(*element->board, element->color + levelCoefficient); }

void LayeredBehaviour::Break(const Hit& hit, const char* sound, int effect) {
    PlaySound(sound);
    ShowEffect(effect, *element->board, hit.position, 0.6f);
    ShowLevel();
}

void LayeredBehaviour::PunchAndBreak(const Hit& hit, const char* sound, int effect) {
    Punch(element, [=, this] { Break(hit, sound, effect); });
}

}  // namespace Match3Core
