/*
 * Packs colours into premultiplied bytes and appends quads to a mesh as four vertices and six
 * indices.
 */
#include "engine/render/Mesh.h"

namespace engine {

uint32_t Pack(Color color) {
    // The clamp follows the product with alpha, so a red of 2 at alpha 0.5 still gives the full
    // 255.
    const auto byte = [](float value) { return uint32_t(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    return byte(color.r * color.a) | byte(color.g * color.a) << 8 | byte(color.b * color.a) << 16 | byte(color.a) << 24;
}

void Mesh::Quad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    const uint32_t first = uint32_t(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    // Indices count from the mesh's start, hence `first`; both triangles share the diagonal from a
    // to c.
    indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

void Mesh::Quad(Rect rect, Vec2 uvMin, Vec2 uvMax, uint32_t color, uint32_t extra) {
    const Vec2 low = rect.Min(), high = rect.Max();
    Quad({{low, 0}, uvMin, color, extra}, {{high.x, low.y, 0}, {uvMax.x, uvMin.y}, color, extra},
         {{high, 0}, uvMax, color, extra}, {{low.x, high.y, 0}, {uvMin.x, uvMax.y}, color, extra});
}

}  // namespace engine
