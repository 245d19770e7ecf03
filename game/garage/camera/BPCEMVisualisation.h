#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Material.h"

/// How strongly the surroundings light things and mirror themselves in them.
struct LightAmounts {
    float diffuseLightAmmount = 1, specularLightAmmount = 1;
    float minLuminosityInCubemap = 1, luminosityPower = 1, irradianceLuminosity = 1;
};

/// These, with a picture of the surroundings. It looks from the middle in all directions: see data/models/README.md.
struct IBLDescription : engine::Asset, LightAmounts {
    FIELDS(IBLDescription, engine::Record, diffuseLightAmmount, specularLightAmmount, minLuminosityInCubemap,
           luminosityPower, irradianceLuminosity, cubemap)
    engine::Ref<engine::TextureFile> cubemap;
};

/// Marks from where surroundings were pictured, and the box that they fill. No layout has one: they give the box below.
class ReflectionProbe : public engine::Component {
    FIELDS(ReflectionProbe, engine::Component, center, size)
public:
    engine::Vec3 center{0}, size{10};  // from its place, along the world's axes
};

/// Lights the cars of a scene: the colours that come from above, from around and from below, and what they mirror. The
/// surroundings are a box, so reflections stay in their places when the camera or the car moves.
class BPCEMVisualisation : public engine::Component, public LightAmounts {
public:
    struct Params {
        FIELDS(Params, engine::Record, center, size, position)
        engine::Vec3 center{0}, size{10};
        engine::Vec3 position{0};  // where the picture was taken
    };
    FIELDS(BPCEMVisualisation, engine::Component, center, size, position, params1, useLocalValues, usePosition,
           reflectionProbe, reflectionProbe1, setParamsFromReflectionProbe, ambientSky, ambientEquador, ambientGround,
           mainLightFactor, imageBasedLighting, diffuseLightAmmount, specularLightAmmount, minLuminosityInCubemap,
           luminosityPower, irradianceLuminosity, materialsList)

    engine::Vec3 center{0}, size{10}, position{0};  // the box
    Params params1;                                 // a second one, for materials that know two
    bool useLocalValues = true;                     // they are in the object's own space
    bool usePosition = true;                        // else the picture was taken in the middle
    engine::Ref<ReflectionProbe> reflectionProbe, reflectionProbe1;
    bool setParamsFromReflectionProbe = false;
    engine::Color ambientSky{0.6f, 0.65f, 0.75f}, ambientEquador{0.5f, 0.45f, 0.4f}, ambientGround{0.3f, 0.25f, 0.2f};
    float mainLightFactor = 1;
    engine::Ref<IBLDescription> imageBasedLighting;            // none: its own amounts, and the picture stays
    std::vector<engine::Ref<engine::Material>> materialsList;  // get the box; none: the whole scene does

    void UpdateMaterials();
    void SetParamsFromReflectionProbe();
    engine::Vec3 GetPosition(engine::Vec3 p) const { return useLocalValues ? GetObject().ToWorld(p) : p; }
    engine::Vec3 GetPositionToSet(engine::Vec3 p) const { return useLocalValues ? WorldToLocal(p) : p; }
    engine::Vec3 WorldToLocal(engine::Vec3 p) const { return GetObject().ToLocal(p); }

    void OnEnable() override;

    // --- the game itself calls none of these ---
    /// The one shown last: each lights its scene by itself.
    static engine::Ref<BPCEMVisualisation> Instance();
    /// Gives them the boxes for themselves alone.
    void UpdateMaterials(const std::vector<engine::Ref<engine::Material>>& materials) const;

private:
    /// What shaders call a box.
    struct BoxNames {
        const char *low, *high, *eye;
    };
    static constexpr BoxNames sceneBox{"_BBoxMin_G", "_BBoxMax_G", "_EnviCubeMapPos_G"};
    static constexpr BoxNames ownBox{"_BBoxMin", "_BBoxMax", "_EnviCubeMapPos"};
    static constexpr BoxNames secondBox{"_BBoxMin1", "_BBoxMax1", "_EnviCubeMapPos1"};

    void SetBoxes(engine::MaterialValues& values, const BoxNames& names) const;
    void SetBox(engine::MaterialValues& values, const Params& box, const BoxNames& names) const;
    Params BoxOf(const ReflectionProbe& probe) const;
};
