#pragma once
#include "engine/render/Mesh.h"

namespace engine {

/// A solid mesh kept by the graphics processor, for things of many triangles that rarely change.
/// Each vertex's `extra` holds its normal, see PackNormal.
class Model {
public:
    explicit Model(Mesh mesh) : mesh(std::move(mesh)) {}
    ~Model();
    Model(const Model&) = delete;
    Model& operator=(const Model&) = delete;

    const Mesh& Geometry() const { return mesh; }

private:
    friend class Renderer;
    Mesh mesh;
    mutable unsigned buffers[3] = {};  ///< vertex array, vertices, indices
    mutable unsigned context = 0;
};

uint32_t PackNormal(Vec3 normal);

}  // namespace engine
