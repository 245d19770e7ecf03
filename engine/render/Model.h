#pragma once
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace engine {

/// A solid mesh kept by the graphics processor, for things of many triangles that rarely change.
/// Each vertex's `extra` holds its normal, see PackNormal. Triangles show the side from which their corners run
/// against the clock.
class Model : public Asset {
public:
    /// A stretch of the triangles and what it is made of.
    struct Section {
        uint32_t first = 0, count = 0;
        Ref<Material> material;
    };

    Model(Mesh mesh, std::vector<Section> sections);
    explicit Model(Mesh mesh) : Model(std::move(mesh), {}) {}  ///< all of one material
    ~Model() override;
    Model(const Model&) = delete;
    Model& operator=(const Model&) = delete;

    /// What a node of a ModelTree shows: "cars/Pip:Doors/Left".
    static Ref<Model> Load(std::string_view name);

    const uint64_t serial = ++newest;  ///< no other model of the run ever has it

    const Mesh& Geometry() const { return mesh; }
    const std::vector<Section>& Sections() const { return sections; }
    Vec3 Low() const { return low; }  ///< the box around it
    Vec3 High() const { return high; }

private:
    friend class Renderer;
    inline static uint64_t newest = 0;
    Mesh mesh;
    std::vector<Section> sections;
    Vec3 low{0}, high{0};
    mutable unsigned buffers[3] = {};  ///< vertex array, vertices, indices
    mutable unsigned context = 0;
};

uint32_t PackNormal(Vec3 normal);

}  // namespace engine
