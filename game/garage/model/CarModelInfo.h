#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

/// What a choice changes on the meshes whose material is called `tagName` in the model.
struct MaterialChangeByTag {
    FIELDS(MaterialChangeByTag, engine::Record, tagName, material)
    std::string tagName;
    engine::Ref<engine::Material> material;  // none: the material stays and takes the chosen colour
};

/// Colours that are offered together with a variation.
struct ChangeColor {
    struct PresetColor {
        FIELDS(PresetColor, engine::Record, color, changesByTag)
        engine::Color color;
        std::vector<MaterialChangeByTag> changesByTag;
    };
    FIELDS(ChangeColor, engine::Record, presetColors)
    std::vector<PresetColor> presetColors;
};

/// What can be chosen on a car.
struct CarModelInfo {
    /// Looks of which the player chooses one: rims, bumpers, a paint.
    struct VariantGroup {
        struct Variation {
            FIELDS(Variation, engine::Record, itemSprite, uiSpriteColor, changeColor, changesByTag)
            engine::Ref<engine::Sprite> itemSprite;
            engine::Color uiSpriteColor;
            ChangeColor changeColor;
            std::vector<MaterialChangeByTag> changesByTag;  // whatever the colour
        };
        FIELDS(VariantGroup, engine::Record, name, variations, cameraName)
        std::string name;
        std::vector<Variation> variations;
        std::string cameraName;  // the pose from which it is chosen
        std::string room;        // the car's name in the progress store

        int selectedVariationIndex() const;
        void SetSelectedVariationIndex(int index) const;
        /// The colour chosen for a variation; each keeps its own.
        int selectedColorIndex(int variation) const;
        void SetSelectedColorIndex(int variation, int color) const;
        /// The one to show; a saved choice that is no longer offered falls back to the first. Null when there is none.
        const Variation* Selected() const;

    private:
        std::string ColorKey(int variation) const;
    };
    FIELDS(CarModelInfo, engine::Record, variantGroups)
    std::vector<VariantGroup> variantGroups;

    void Init(const std::string& room);
    /// Null when the car has no such group. Copy it to keep it: it is a plain record.
    const VariantGroup* GetVariantGroup(std::string_view name) const;
};
