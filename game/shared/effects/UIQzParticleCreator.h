#pragma once
#include "engine/core/Fields.h"

/// Lets a screen show its particle effects by name, and clears them away.
class UIQzParticleCreator {
public:
    struct ParticleSettings {
        FIELDS(ParticleSettings, engine::Record, name, particlePrefab, parent, keepTransform)
        std::string name;
        engine::Ref<engine::Object> particlePrefab;
        engine::Ref<engine::Object> parent;  // of the copies
        bool keepTransform = false;          // they stand where the template stands
    };
    FIELDS(UIQzParticleCreator, engine::Record, settings)

    std::vector<ParticleSettings> settings;

    const ParticleSettings* GetSettings(std::string_view name) const;
    /// At the place of `origin`, if there is one.
    void CreateAndRunParticles(std::string_view name, const engine::Ref<engine::Object>& origin = {});
    void CreateAndRunParticles(const ParticleSettings& effect, const engine::Ref<engine::Object>& origin = {});
    /// A copy that is cleared away with the others.
    engine::Ref<engine::Object> Create(const engine::Ref<engine::Object>& particlePrefab,
                                       const engine::Ref<engine::Object>& parent = {});
    void DestroyCreatedObjects();

    std::vector<engine::Ref<engine::Object>> createdObjects;
};
