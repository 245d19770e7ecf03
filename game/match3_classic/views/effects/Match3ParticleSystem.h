#pragma once
#include "engine/render/ParticleSystem.h"

namespace QzMatch3 {

/// The root of an effect: once started, it goes when the last of its particle systems has ended.
class Match3ParticleSystem : public engine::Component {
    FIELDS(Match3ParticleSystem, engine::Component, includeHidden)
public:
    bool includeHidden = false;

    void StartParticleSystems();
    const std::vector<engine::Ref<engine::ParticleSystem>>& GetAllParticleSystems();
    void Update() override;

private:
    void Init();
    void TryAddParticleSystemFromTransform(const engine::Object& node);

    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
    bool started = false, initialized = false;
};

}  // namespace QzMatch3
