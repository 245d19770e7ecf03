#include "engine/core/World.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/MatchConst.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

using engine::Ref;
using engine::Vec3;

bool NormalElemBehaviour::MindsHits() const { return element->IsStandard(); }

void NormalElemBehaviour::PlayShockwavePunch(Vec3 explosionCenter, float delay) {
    if (std::exchange(_shockwaveActive, true)) return;
    const Ref<Element> piece = element;
    const Vec3 way = piece->position - explosionCenter;
    const Vec3 push = glm::length(way) > 1e-5f ? glm::normalize(way) * 0.18f : Vec3(0);
    const auto punch = [piece, push](float part) { piece->offset = push * (4 * part * (1 - part)); };
    UpdateManager::Instance()
        .AddTweenToList(engine::Tween::Value(0, 1, punch).Over(0.3f).Delay(delay).With(piece))
        .OnComplete([this] { _shockwaveActive = false; });
}

void NormalElemBehaviour::SetColorBombAni(bool isMarked) {
    if (!isMarked) return Destroy(element->StandByBomb);
    if (element->StandByBomb) return;
    element->StandByBomb = PieceView::Attach(element, "effects/pieces/Marked");
    if (element->StandByBomb) element->img = element->StandByBomb->FindBelow(MatchConst::Img);
}

}  // namespace Match3Core
