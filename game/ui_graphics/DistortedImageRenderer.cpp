/*
 * Frames a quadrilateral with the border of a sprite. FillMeshDistortCorners turns the corners
 * into four edges, each holding its geometry and the uvs of its part of the border. From these it
 * adds the tiled strips, then a piece at each corner to fill the gap between two strips, and last
 * the inside in its own colour. All edges have to be ready before the corner pieces, since the
 * last piece joins edge 3 to edge 0.
 */
#include "game/ui_graphics/DistortedImageRenderer.h"

using namespace engine;
using Edge = DistortedImageRenderer::VertexProperties;

namespace {

constexpr float tiny = 1e-5f;

const Sprite& OrPlain(const Ref<Sprite>& sprite) {
    static const Sprite plain;
    return sprite ? *sprite : plain;
}

/// Repeats the border along an edge; the last tile is cut.
void AddStrip(Mesh& mesh, const Edge& edge, uint32_t color) {
    const float whole = glm::distance(edge.vertexInner, edge.nextVertexInner);
    if (whole <= tiny) return;
    const float tile = edge.borderLength < 1 ? whole : edge.borderLength;  // a sprite that is all border is stretched
    // An edge of 250 with tiles of 100 takes three, the last cut to 0.5. The small subtraction
    // avoids slivers: 200.05 takes two, the second reaching to the end, which is why cut is
    // limited to 1.
    const int count = std::max(1, int(std::ceil(whole / tile - 0.001f)));
    for (int i = 0; i < count; ++i) {
        const float begin = float(i) * tile, end = i + 1 < count ? begin + tile : whole;
        const float from = begin / whole, to = end / whole, cut = std::min((end - begin) / tile, 1.f);
        mesh.Quad({edge.GetVertexBorder(from, 0), edge.borderUv00, color},
                  {edge.GetVertexBorder(to, 0), edge.GetVertexBorderUV(cut, 0), color},
                  {edge.GetVertexBorder(to, 1), edge.GetVertexBorderUV(cut, 1), color},
                  {edge.GetVertexBorder(from, 1), edge.borderUv01, color});
    }
}

/// Where the outer sides of two strips meet.
Vec3 Mitre(const Edge& before, const Edge& after) {
    const Vec3 a = before.GetVertexBorder(1, 1), b = after.GetVertexBorder(0, 1);
    const float turn = glm::dot(before.directionToNext, after.orthoDirection);
    if (std::abs(turn) < 0.001f) return (a + b) / 2.f;  // straight on, or back again: they never meet
    // Goes on from a until it meets the outer line of the next edge. At a square corner in (100,
    // 0) with strips 10 thick, a is (100, -10), b is (110, 0), turn is 1, and the result is (110,
    // -10).
    return a + before.directionToNext * (glm::dot(b - a, after.orthoDirection) / turn);
}

void AddCorner(Mesh& mesh, const Edge& before, const Edge& after, uint32_t color) {
    mesh.Quad({before.nextVertexInner, before.borderUv10, color},
              {before.GetVertexBorder(1, 1), before.borderUv11, color}, {Mitre(before, after), before.uv11, color},
              {after.GetVertexBorder(0, 1), after.borderUv01, color});
}

}  // namespace

void Edge::Init(Vec3 currentPos, Vec3 nextPos, float width, float length) {
    vertexInner = currentPos;
    nextVertexInner = nextPos;
    borderWidth = width;
    borderLength = length;
    directionToNext = glm::distance(currentPos, nextPos) > tiny ? glm::normalize(nextPos - currentPos) : Vec3(0);
    // This is the right-hand side, which lies outwards while the corners run counter-clockwise:
    // (1, 0) along the bottom gives (0, -1).
    orthoDirection = {directionToNext.y, -directionToNext.x, 0};
}

void Edge::InitBorderUV(const SpriteBorder& border, int edge) {
    const int next = SpriteBorder::Next(edge);
    // In these names the first digit is the end along the edge; the second is 0 on the inner side
    // and 1 on the rim.
    borderUv00 = border.inner[edge];
    borderUv10 = border.inner[next];
    borderUv01 = border.Rim(edge, edge);
    borderUv11 = border.Rim(edge, next);
}

Vec3 Edge::GetVertexBorder(float x, float y) const {
    // A place beyond the strip falls back on its limits, so Mitre has to work out the corner's tip
    // by itself.
    return glm::mix(vertexInner, nextVertexInner, glm::clamp(x, 0.f, 1.f)) +
           orthoDirection * (borderWidth * glm::clamp(y, 0.f, 1.f));
}

Vec2 Edge::GetVertexBorderUV(float x, float y) const {
    return borderUv00 + (borderUv10 - borderUv00) * x + (borderUv01 - borderUv00) * y;
}

void DistortedImageRenderer::PopulateMesh(Mesh& toFill) const {
    toFill.Clear();
    FillMeshDistortCorners(toFill);
}

void DistortedImageRenderer::FillMeshDistortCorners(Mesh& toFill) const {
    const SpriteBorder border(OrPlain(sprite));
    // Counter-clockwise from the lower left. The order has to match the edge numbers of
    // SpriteBorder, which also pick thickness, length and uvs.
    const std::array corners{bl, br, tr, tl};
    std::array<Edge, 4> innerVertex;
    for (int i = 0; i < 4; ++i) {
        innerVertex[i].Init(corners[i], corners[SpriteBorder::Next(i)], border.thickness[i], border.length[i]);
        innerVertex[i].InitOuterUV(border, i);
        innerVertex[i].InitBorderUV(border, i);
    }
    for (const Edge& edge : innerVertex) AddStrip(toFill, edge, Pack(color));
    for (int i = 0; i < 4; ++i) AddCorner(toFill, innerVertex[i], innerVertex[SpriteBorder::Next(i)], Pack(color));
    const auto centre = [&](int i) { return Vertex{corners[i], innerVertex[i].borderUv00, Pack(innerColor)}; };
    toFill.Quad(centre(0), centre(1), centre(2), centre(3));
}
