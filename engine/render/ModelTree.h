#pragma once
#include "engine/core/Object.h"
#include "engine/render/Model.h"

namespace engine {

/// The tree of named things in a file "models/<name>.glb", as a modelling program writes it. Its materials are those of
/// the same names in "materials/". A layout says `Pip model=cars/Pip`: objects written below it that the file has too
/// are the file's, so they can be given components and places.
class ModelTree : public Asset {
public:
    struct Node {
        std::string name;
        int parent = -1;  ///< parents come first
        Vec3 position{0};
        Quat rotation{1, 0, 0, 0};
        Vec3 scale{1};
        Ref<Model> model;  ///< may be none
    };
    std::vector<Node> nodes;

    static Ref<ModelTree> Load(std::string_view name);
    /// Reads the file's bytes; none, with a report, when they make no sense.
    static Ref<ModelTree> Parse(std::string_view bytes, std::string_view name);

    /// Makes an object for each node below `parent`, those with a model with a MeshRenderer.
    void Build(Object& parent) const;
};

}  // namespace engine
