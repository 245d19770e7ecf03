#pragma once
#include "engine/render/MeshRenderer.h"

/// Names one material of one mesh, so that a choice of looks finds it.
struct MeshMaterialTag {
    FIELDS(MeshMaterialTag, engine::Record, tagName, meshRenderer, materialIndex)
    std::string tagName;
    engine::Ref<engine::MeshRenderer> meshRenderer;
    int materialIndex = 0;
};

/// Says which tags the materials below it get. One that no selector names is tagged with its own name.
class MarkMeshMaterialsWithTag : public engine::Component {
public:
    struct TagSelector {
        FIELDS(TagSelector, engine::Record, selector, tag)
        std::string selector, tag;  // the name of a material in the model, and what it is called
    };
    FIELDS(MarkMeshMaterialsWithTag, engine::Component, tags, ignorePaths)
    std::vector<TagSelector> tags;
    std::vector<std::string> ignorePaths;  // meshes whose path ends so get no tags

    /// For all meshes at and below an object, by the nearest of these above it.
    static std::vector<MeshMaterialTag> TagsOf(const engine::Object& object);
};
