#pragma once
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"

namespace QzMatch3 {

/// Sparks and a trail under the finger.
class PlayerInputFollower : public engine::Component {
    FIELDS(PlayerInputFollower, engine::Component, particles, trails)
public:
    std::vector<engine::Ref<engine::ParticleSystem>> particles;
    std::vector<engine::Ref<engine::TrailRenderer>> trails;

    void SetActive(bool active);
    /// Without a finger, what is in the air dies away.
    void SetEmitting(bool isEmitting);
    void Clear();

private:
    bool isEmitting_ = false;
};

}  // namespace QzMatch3
