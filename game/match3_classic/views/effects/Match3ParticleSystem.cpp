/*
 * Gathers the particle systems below an object and destroys that object when none of them is going
 * any more. The list is built once, on the first start or query, so systems added later are not
 * watched.
 */
#include "game/match3_classic/views/effects/Match3ParticleSystem.h"

#include "engine/core/World.h"

namespace QzMatch3 {

REGISTER(Match3ParticleSystem)

void Match3ParticleSystem::Init() {
    if (!std::exchange(initialized, true)) TryAddParticleSystemFromTransform(GetObject());
}

void Match3ParticleSystem::TryAddParticleSystemFromTransform(const engine::Object& node) {
    if (const auto system = node.Get<engine::ParticleSystem>()) particleSystems.push_back(system);
    // A hidden child is skipped with its whole branch, unless includeHidden is set. The starting
    // object itself is not tested.
    for (const auto& child : node.Children())
        if (includeHidden || child->IsActiveSelf()) TryAddParticleSystemFromTransform(*child);
}

void Match3ParticleSystem::StartParticleSystems() {
    Init();
    started = true;
}

const std::vector<engine::Ref<engine::ParticleSystem>>& Match3ParticleSystem::GetAllParticleSystems() {
    Init();
    return particleSystems;
}

void Match3ParticleSystem::Update() {
    const auto isAlive = [](const auto& system) { return system && system->IsActive() && system->IsGoing(); };
    // An empty list counts as ended too, so an effect without systems goes at the first Update
    // after its start. So does one whose systems are all switched off.
    if (started && std::ranges::none_of(particleSystems, isAlive))
        engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
}

}  // namespace QzMatch3
