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

}  // namespace

void DistortedImageRenderer::FillMeshDistortCorners(Mesh& toFill) const {
    const SpriteBorder border(OrPlain(sprite));
    const Four corners{bl, br, tr, tl};
    const Edges edges(corners);
    const auto across = [&](int edge) { return edges.outward[edge] * border.thickness[edge]; };
    const uint32_t ink = Pack(color), inside = Pack(innerColor);
    toFill.Clear();
    for (int edge = 0; edge < 4; ++edge)
        AddEdge(toFill, border, edge, corners[edge], corners[SpriteBorder::Next(edge)], across(edge),
                border.length[edge], ink);
    for (int edge = 0; edge < 4; ++edge) {  // the corner at its end
        const int next = SpriteBorder::Next(edge);
        const Vec3 at = corners[next], mitre = edges.Corner(next, at, border.thickness[edge], border.thickness[next]);
        toFill.Quad({at, border.inner[next], ink}, {at + across(edge), border.Rim(edge, next), ink},
                    {mitre, border.outer[next], ink}, {at + across(next), border.Rim(next, next), ink});
    }
    const auto centre = [&](int corner) { return Vertex{corners[corner], border.inner[corner], inside}; };
    toFill.Quad(centre(0), centre(1), centre(2), centre(3));
}
