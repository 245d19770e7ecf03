#include "engine/core/Tween.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/RenderManager.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

using engine::Ref;
using engine::Tween;
using engine::Vec3;

void RemoveCheckInfo::Tip() const {
    if (!RenderManager::Instance().shown) return;
    Vec3 lean(0);
    if (other) lean = Vec3(other->col - owner->col, other->row - owner->row, 0) * 0.12f;
    for (const Ref<Element>& piece : list) {
        const Vec3 way = piece == owner ? lean : Vec3(0);
        const auto pulse = [piece, way](float part) {
            piece->scale = Vec3(1 + 0.07f * part);
            piece->offset = way * part;
        };
        Tween::Value(0, 1, pulse)
            .Over(0.6f)
            .Loops(-1, true)
            .Id("hint")
            .OnKill([pulse] { pulse(0); })
            .In(UpdateManager::Instance().tweens);
    }
}

void RemoveCheckInfo::StopTip() { Tween::KillAll("hint"); }

}  // namespace Match3Core
