#include "engine/render/Model.h"

#include "engine/render/Gl.h"

namespace engine {

Model::~Model() {
    if (!buffers[0] || context != gl::context) return;
    glDeleteVertexArrays(1, &buffers[0]);
    glDeleteBuffers(2, &buffers[1]);
}

uint32_t PackNormal(Vec3 normal) {
    const auto byte = [](float value) { return uint32_t(std::lround(std::clamp(value, -1.f, 1.f) * 127.f + 128.f)); };
    return byte(normal.x) | byte(normal.y) << 8 | byte(normal.z) << 16 | 255u << 24;
}

}  // namespace engine
