#include "game/ui_graphics/DistortedImageRenderer.h"

#include "game/ui_graphics/SpriteBorder.h"

using namespace engine;

namespace {

using Four = std::array<Vec3, 4>;

constexpr float tiny = 1e-5f;

/// The directions of the edges, and those that lead outwards from them.
struct Edges {
    explicit Edges(const Four& corners) {
        for (int i = 0; i < 4; ++i) {
            const Vec3 way = corners[SpriteBorder::Next(i)] - corners[i];
            const float length = glm::length(way);
            along[i] = length > tiny ? way / length : Vec3(0);
            outward[i] = {along[i].y, -along[i].x, 0};
        }
    }
    /// Where the edges before and after a corner meet when they are moved outwards.
    Vec3 Corner(int corner, Vec3 at, float before, float after) const {
        const int previous = SpriteBorder::Previous(corner);
        const Vec3 a = at + outward[previous] * before, b = at + outward[corner] * after, way = b - a;
        const Vec3 along1 = along[previous], along2 = along[corner];
        const float turn = along1.x * along2.y - along1.y * along2.x;
        if (std::abs(turn) < 0.001f) return (a + b) / 2.f;  // straight on, or back again: they never meet
        return a + along1 * ((way.x * along2.y - way.y * along2.x) / turn);
    }
    Four along, outward;
};

const Sprite& OrPlain(const Ref<Sprite>& sprite) {
    static const Sprite plain;
    return sprite ? *sprite : plain;
}

/// Repeats an edge of the border between two points; the last piece is cut.
void AddEdge(Mesh& mesh, const SpriteBorder& border, int edge, Vec3 from, Vec3 to, Vec3 across, float tile,
             uint32_t color) {
    const float whole = glm::distance(from, to);
    if (whole <= tiny) return;
    if (tile < 1) tile = whole;  // the sprite is all border: there is nothing to repeat, only to stretch
    const int count = std::max(1, int(std::ceil(whole / tile - 0.001f)));
    const Vec2 start = border.inner[edge], out = border.Rim(edge, edge) - start,
               along = border.inner[SpriteBorder::Next(edge)] - start;
    for (int i = 0; i < count; ++i) {
        const float begin = float(i) * tile, end = i + 1 < count ? begin + tile : whole;
        const Vec3 a = glm::mix(from, to, begin / whole), b = glm::mix(from, to, end / whole);
        const Vec2 cut = start + along * std::min((end - begin) / tile, 1.f);
        mesh.Quad({a, start, color}, {b, cut, color}, {b + across, cut + out, color}, {a + across, start + out, color});
    }
}

/// A piece whose sides are not parallel is made of several: over two triangles, a round corner of the sprite would
/// break.
void AddCorner(Mesh& mesh, const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    const int steps = glm::distance(a.position + c.position, b.position + d.position) < 0.5f ? 1 : 6;
    const auto at = [&](int x, int y) {
        const float right = float(x) / float(steps), up = float(y) / float(steps);
        return Vertex{glm::mix(glm::mix(a.position, b.position, right), glm::mix(d.position, c.position, right), up),
                      glm::mix(glm::mix(a.uv, b.uv, right), glm::mix(d.uv, c.uv, right), up), a.color};
    };
    for (int y = 0; y < steps; ++y)
        for (int x = 0; x < steps; ++x) mesh.Quad(at(x, y), at(x + 1, y), at(x + 1, y + 1), at(x, y + 1));
}

void AddFramed(Mesh& mesh, const SpriteBorder& border, const Four& corners, const std::array<float, 4>& thickness,
               const std::array<float, 4>& tiles, Color color, Color innerColor) {
    mesh.Clear();
    const Edges edges(corners);
    const uint32_t ink = Pack(color), inside = Pack(innerColor);
    for (int i = 0; i < 4; ++i)
        AddEdge(mesh, border, i, corners[i], corners[SpriteBorder::Next(i)], edges.outward[i] * thickness[i], tiles[i],
                ink);
    for (int i = 0; i < 4; ++i) {
        const int before = SpriteBorder::Previous(i);
        const Vec3 at = corners[i];
        AddCorner(mesh, {at, border.inner[i], ink},
                  {at + edges.outward[before] * thickness[before], border.Rim(before, i), ink},
                  {edges.Corner(i, at, thickness[before], thickness[i]), border.outer[i], ink},
                  {at + edges.outward[i] * thickness[i], border.Rim(i, i), ink});
    }
    mesh.Quad({corners[0], border.inner[0], inside}, {corners[1], border.inner[1], inside},
              {corners[2], border.inner[2], inside}, {corners[3], border.inner[3], inside});
}

}  // namespace

void DistortedImageRenderer::FillMeshDistortCorners(Mesh& toFill) const {
    const SpriteBorder border(OrPlain(sprite));
    AddFramed(toFill, border, {bl, br, tr, tl}, border.thickness, border.length, color, innerColor);
}

void DistortedImageRenderer::CreateMesh2(Mesh& toFill, float outlineWidth) const {
    const Sprite& shown = OrPlain(sprite);
    const Four middle{bl, br, tr, tl};
    const Edges edges(middle);
    Four inside;
    for (int i = 0; i < 4; ++i) inside[i] = edges.Corner(i, middle[i], -outlineWidth / 2, -outlineWidth / 2);
    const Vec2 size = shown.size;
    AddFramed(toFill, SpriteBorder(shown), inside, {outlineWidth, outlineWidth, outlineWidth, outlineWidth},
              {size.x, size.y, size.x, size.y}, color, innerColor);
}
