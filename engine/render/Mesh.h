#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/Math.h"

namespace engine {

/// Colours travel as bytes, multiplied by their alpha. In this form tinting is a plain product of two colours,
/// and a colour whose alpha alone is zero adds light, so glowing and ordinary things share a draw call.
uint32_t Pack(Color color);

struct Vertex {
    Vec3 position{0};
    Vec2 uv{0};
    uint32_t color = 0xffffffff;  ///< from Pack()
    uint32_t extra = 0;           ///< text: the edge's place and softness; lit models: the normal
};

/// Triangles in the space of whoever owns them. Build once, then draw every frame with a transform and a tint.
struct Mesh {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;

    void Clear() {
        vertices.clear();
        indices.clear();
    }
    bool Empty() const { return indices.empty(); }
    uint32_t Add(const Vertex& vertex) {
        vertices.push_back(vertex);
        return uint32_t(vertices.size() - 1);
    }
    void Triangle(uint32_t a, uint32_t b, uint32_t c) { indices.insert(indices.end(), {a, b, c}); }
    /// Four corners in a round, first lower left.
    void Quad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
    /// A rectangle; `uvMin` belongs to its lower left corner, `uvMax` to the upper right.
    void Quad(Rect rect, Vec2 uvMin, Vec2 uvMax, uint32_t color, uint32_t extra = 0);
};

}  // namespace engine
