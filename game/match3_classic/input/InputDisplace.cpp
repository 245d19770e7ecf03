#include "game/match3_classic/input/InputDisplace.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
struct DisplaceSettings {
    FIELDS(DisplaceSettings, engine::Record, enableBouncyMode, maxDistance, maxDisplaceBck, velocityDisplace,
           displacePull, stiffness, dampingFactor)
    bool enableBouncyMode = true;
    float maxDistance = 1.9f;        // that far it reaches, in slots
    float maxDisplaceBck = 0.06f;    // how far chips lean towards a still finger
    float velocityDisplace = 0.05f;  // and are pushed by one that moves
    float displacePull = 12;
    float stiffness = 5, dampingFactor = 0.15f;
};
SettingsPart<DisplaceSettings> displace{"playerInputSettings"};
}  // namespace

void InputDisplace::UpdateDisplaceIntegration(Match3Game& game, float deltaTime) {
    for (const auto& slot : game.board->slots) {
        if (!slot) continue;
        slot->positionIntegrator.Update(deltaTime, displace->dampingFactor, displace->stiffness);
        slot->offsetPosition = slot->positionIntegrator.currentPosition;
    }
}

void InputDisplace::ApplyDisplace(Match3Game& game, Vec2 press, Vec2 now, float deltaTime) {
    if (!displace->enableBouncyMode) return;
    const Vec2 way = now - press;
    const bool isStill = std::max(std::abs(way.x), std::abs(way.y)) < 0.15f;
    const Vec2 axis =
        std::abs(way.x) > std::abs(way.y) ? Vec2(std::copysign(1.f, way.x), 0) : Vec2(0, std::copysign(1.f, way.y));
    for (const auto& slot : game.board->slots) {
        if (!slot || slot->isSlotGravitySuspendedByComponent()) continue;
        const Vec2 to = now - slot->localPositionOfCenter();
        const float distance = std::abs(to.x) + std::abs(to.y);
        if (distance >= displace->maxDistance || distance < 1e-4f) continue;
        const float near = 1 - distance / displace->maxDistance;
        const Vec2 target =
            isStill ? glm::normalize(to) * displace->maxDisplaceBck * near : axis * displace->velocityDisplace * near;
        Vec2& at = slot->offsetPosition;
        at += (target - at) * std::min(displace->displacePull * deltaTime, 1.f);
        slot->positionIntegrator.SetPosition(at);
    }
}

}  // namespace QzMatch3
