#pragma once
#include "game/garage/authoring/GeometryConnector.h"
#include "game/garage/model/CarModelInfo.h"

// What a designer writes into a car's scene to give it looks. The car carries it out when it finds its parts.

/// Installs a group of looks in the car above it. Each `CarLook` below it is one more variation.
class VariantGroupSetup : public engine::Component {
    FIELDS(VariantGroupSetup, engine::Component, settings, Apply)
public:
    CarModelInfo::VariantGroup settings;

    CarModelInfo::VariantGroup Group() const;
    void Apply();
};

/// A variation in one line: its picture, and the colours in which the materials of a tag can be had.
class CarLook : public engine::Component {
    FIELDS(CarLook, engine::Component, itemSprite, tagName, material, colors)
public:
    engine::Ref<engine::Sprite> itemSprite;
    std::string tagName;
    std::string material;  // none: they stay what they are
    std::vector<engine::Color> colors;

    CarModelInfo::VariantGroup::Variation Variation() const;
};

/// On a sub-part: says what all its meshes are made of while one variation is chosen.
class MaterialVariation : public engine::Component {
    FIELDS(MaterialVariation, engine::Component, Apply)
public:
    /// Its own, or else that of the nearest group setup.
    std::string groupName() const;
    /// Makes the sub-part's modifications for that variation anew.
    void Apply();

protected:
    virtual int VariantIndex() const = 0;
    virtual const std::string& OwnGroupName() const = 0;
    virtual engine::Ref<engine::Material> For(const engine::Ref<engine::Material>& present) const = 0;
};

/// All of one material, or, without one, as they are.
class MaterialChangeVariation : public MaterialVariation {
public:
    struct Config {
        FIELDS(Config, engine::Record, variantIndex, materialToApply, groupName)
        int variantIndex = 0;
        engine::Ref<engine::Material> materialToApply;
        std::string groupName;
    };
    FIELDS(MaterialChangeVariation, MaterialVariation, config)
    Config config;

protected:
    int VariantIndex() const override { return config.variantIndex; }
    const std::string& OwnGroupName() const override { return config.groupName; }
    engine::Ref<engine::Material> For(const engine::Ref<engine::Material>& present) const override {
        return config.materialToApply ? config.materialToApply : present;
    }
};

/// Each of the material whose name has `replaceWith` where its own has `replace`.
class CopyMaterialChangeVariation : public MaterialVariation {
public:
    struct Config {
        FIELDS(Config, engine::Record, variantIndex, replace, replaceWith, groupName)
        int variantIndex = 0;
        std::string replace, replaceWith, groupName;
    };
    FIELDS(CopyMaterialChangeVariation, MaterialVariation, config)
    Config config;

protected:
    int VariantIndex() const override { return config.variantIndex; }
    const std::string& OwnGroupName() const override { return config.groupName; }
    engine::Ref<engine::Material> For(const engine::Ref<engine::Material>& present) const override;
};

/// Brings linked geometry below an object, and makes all of one material there into another.
class ChangeMaterialCreation : public engine::Component {
    FIELDS(ChangeMaterialCreation, engine::Component, fromMaterial, toMaterial, connections, transformToConnect)
public:
    engine::Ref<engine::Material> fromMaterial, toMaterial;
    std::vector<GeometryConnector::Connection> connections;
    engine::Ref<engine::Object> transformToConnect;  // its own object when not set

    void Awake() override;
};

ENUM(PartCopyType, int, CopyAllChildren, CopyRoot)

/// Fills its object from linked geometry.
class PartTemplate : public engine::Component {
    FIELDS(PartTemplate, engine::Component, path, copyType)
public:
    using CopyType = PartCopyType;
    std::string path;
    CopyType copyType = CopyType::CopyAllChildren;

    void Awake() override;

    // --- the game itself calls none of these ---
    std::string linkName() const;
};
