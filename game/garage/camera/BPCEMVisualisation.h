#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Texture.h"

/// A picture of the surroundings, and how strongly they light and mirror themselves in things.
/// The picture looks from the middle in all directions: see data/models/README.md.
struct IBLDescription : engine::Asset {
    FIELDS(IBLDescription, engine::Record, diffuseLightAmmount, specularLightAmmount, cubemap)
    float diffuseLightAmmount = 1, specularLightAmmount = 1;
    engine::Ref<engine::TextureFile> cubemap;
};

/// Lights the cars of a scene: the colours that come from above, from around and from below, and what they mirror. The
/// surroundings are a box, so reflections stay in their places when the camera or the car moves.
class BPCEMVisualisation : public engine::Component {
    FIELDS(BPCEMVisualisation, engine::Component, center, size, position, ambientSky, ambientEquador, ambientGround,
           mainLightFactor, imageBasedLighting)
public:
    /// The one shown last.
    static engine::Ref<BPCEMVisualisation> Instance();

    engine::Vec3 center{0}, size{10};  // of the box, in the object's own space
    engine::Vec3 position{0};          // where the picture was taken
    engine::Color ambientSky{0.6f, 0.65f, 0.75f}, ambientEquador{0.5f, 0.45f, 0.4f}, ambientGround{0.3f, 0.25f, 0.2f};
    float mainLightFactor = 1;
    engine::Ref<IBLDescription> imageBasedLighting;

    void OnEnable() override;
    void UpdateMaterials() const;
};
