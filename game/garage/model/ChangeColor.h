#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Material.h"

ENUM(MaterialChange, int,
     ReplaceMaterial,        // by a copy of the change's own
     ReplaceColor,           // of the material itself: all that share it follow
     ReplaceMaterialKeepAO)  // by a copy of what is there, in the colour

/// What a choice changes on the meshes that bear a tag.
struct MaterialChangeByTag {
    using Change = MaterialChange;
    FIELDS(MaterialChangeByTag, engine::Record, tagName, change, material)
    std::string tagName;
    Change change = Change::ReplaceMaterial;
    engine::Ref<engine::Material> material;
};

/// Colours that are offered together with a variation.
struct ChangeColor {
    struct PresetColor {
        FIELDS(PresetColor, engine::Record, color, changesByTag)
        engine::Color color;
        std::vector<MaterialChangeByTag> changesByTag;

        // --- the game itself calls none of these ---
        /// What a colour changes is found by PartColors.cpp.
        bool HasCustomizationForTag(std::string_view tag) const {
            return std::ranges::count(changesByTag, tag, &MaterialChangeByTag::tagName);
        }
    };
    FIELDS(ChangeColor, engine::Record, presetColors)
    std::vector<PresetColor> presetColors;

    /// A colour that is no longer offered falls back to the first.
    const PresetColor& GetPresetColor(int index) const {
        return presetColors.at(size_t(index) < presetColors.size() ? size_t(index) : 0);
    }

    // --- the game itself calls none of these ---
    bool HasCustomizationForTag(std::string_view tag) const {
        return std::ranges::any_of(presetColors,
                                   [&](const auto& preset) { return preset.HasCustomizationForTag(tag); });
    }
};
