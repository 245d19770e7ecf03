#pragma once
#include "engine/core/Fields.h"
#include "engine/render/ParticleSystem.h"

/// Marks a stream of a tool that takes the colour of what is sprayed.
class BlasterParticleCollision : public engine::Component {
    FIELDS(BlasterParticleCollision, engine::Component)
};

struct MaterialColorChange {
    FIELDS(MaterialColorChange, engine::Record, material, propertyName)
    engine::Ref<engine::Material> material;
    std::string propertyName;

    // --- the game itself calls none of these ---
    /// Streams take their colour by SetColorToParticles.
    void SetColor(engine::Color color) const {
        if (material) material->values.Set(propertyName, color);
    }
};

/// A tool as it is seen at the car. Its tip is at its place, and it points along its z axis.
class DrillModel : public engine::Component {
public:
    struct Variant {
        FIELDS(Variant, engine::Record, index, transform)
        int index = 0;
        engine::Ref<engine::Object> transform;
    };
    FIELDS(DrillModel, engine::Component, localOffset, blasterParticleCollisions, colorChanges, variants, cleanParticle,
           sprayParticle, isNut, isPaint)

    engine::Ref<engine::Object> localOffset;
    std::vector<engine::Ref<BlasterParticleCollision>> blasterParticleCollisions;
    std::vector<MaterialColorChange> colorChanges;
    std::vector<Variant> variants;  // bodies, of which one is shown
    engine::Ref<engine::ParticleSystem> cleanParticle, sprayParticle;
    bool isNut = false;                             // turns nuts: heard and felt while it is seen
    bool isPaint = false;                           // sprays: heard while it is pressed
    engine::Ref<engine::TextureFile> paintTexture;  // what its paint lays on; none: a plain colour

    void Show(engine::Vec3 position, engine::Quat rotation);
    void Hide() { SetActive(false); }
    /// Lets it spray, or stop.
    void SetPressed(bool pressed);
    /// 0 blasts sand, 1 sprays paint.
    void InitWithVariant(int variantIndex, const engine::Ref<engine::TextureFile>& texture);
    void SetColorToParticles(engine::Color color);

    void OnEnable() override;
    void OnDisable() override;

    // --- the game itself calls none of these ---
    void SetOffsetted(engine::Vec3 offset);

private:
    bool pressed_ = false;
};
