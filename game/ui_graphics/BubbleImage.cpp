/*
 * Builds a sprite's mesh from four corner fans, four side strips and one middle quad. Build first
 * collects the places, uvs and settings of the corners in one list, which fans and strips then
 * share. Both take their outer points from OnSide, and each corner's share of a side decides where
 * its fan ends and the strip begins.
 */
#include "game/ui_graphics/BubbleImage.h"

#include "game/shared/math/QzMath.h"
#include "game/ui_graphics/SpriteBorder.h"

using namespace engine;

REGISTER(BubbleImage)

namespace {

// Even sides are the bottom and the top. AddFan also passes -1 for the left side, which counts as
// upright because -1 % 2 is -1.
bool IsLevel(int side) { return side % 2 == 0; }
Vertex At(Vec2 place, Vec2 uv) { return {{place, 0}, uv, Pack({})}; }
/// Goes from an inner place of the sprite straight out to the rim of a side.
Vec2 OnRim(int side, Vec2 inner, Vec2 outer) { return IsLevel(side) ? Vec2(inner.x, outer.y) : Vec2(outer.x, inner.y); }

}  // namespace

Vec2 BubbleImage::VertexSettings::ToLocalControlPoint(Vec2 fromVertex, Vec2 toVertex, Vec2 controlPoint) {
    const Vec2 way = toVertex - fromVertex;
    // The last term is the way turned right by 90 degrees, so both coordinates grow with the
    // side's length. From (0, 0) to (100, 0), the control point (0.1, 0.25) gives (25, -10).
    return fromVertex + way * controlPoint.y + Vec2(way.y, -way.x) * controlPoint.x;
}

float BubbleImage::VertexSettings::Scale(float part) const {
    // The clamp holds the result between maxScale and 1: with a maxScale of 0.8, a curve value of
    // 0.5 gives 0.9.
    return glm::mix(maxScale, 1.f, glm::clamp(scaleCurve.At(part), 0.f, 1.f));
}

Vec2 BubbleImage::VertexPropertiesList::OnSide(int side, float part) const {
    const VertexProperties &from = (*this)[side], &to = (*this)[side + 1];
    const Vec2 start = from.vertexOuter, end = to.vertexOuter;
    // The arriving corner's control point is measured backwards from the end, which turns its
    // right-hand side inwards. The part is the curve's parameter, not a length: with the default
    // control points, 0.25 lies at about 0.227 of the side.
    return QzMath::CubicBezier(start, VertexSettings::ToLocalControlPoint(start, end, from.settings->controlPoint2),
                               VertexSettings::ToLocalControlPoint(end, start, to.settings->controlPoint1), end, part);
}

BubbleImage::VertexPropertiesList BubbleImage::GetVertexPropertiesList() const {
    const Vec2 low = LocalRect().Min(), high = LocalRect().Max(), size = glm::max(high - low, Vec2(0.01f));
    // In a rectangle smaller than its borders, these shrink together.
    const Vec2 near(sprite->border), far(sprite->border.z, sprite->border.w);
    // A width of 30 with borders of 20 and 20 gives 0.75, so each shrinks to 15 and they meet. The
    // smaller ratio serves both axes, which keeps the corners' proportions.
    const Vec2 fits = size / glm::max(near + far, Vec2(0.01f));
    const float fit = std::min({1.f, fits.x, fits.y});
    const auto outer = SpriteBorder::Corners(low, high),
               inner = SpriteBorder::Corners(low + near * fit, high - far * fit);

    const SpriteBorder border(*sprite);
    const std::array settings{&bottomLeft, &bottomRight, &topRight, &topLeft};
    VertexPropertiesList list;
    for (int i = 0; i < 4; ++i) {
        // A border of 20 in a width of 200 gives 0.1: that part of the side goes to the fan, and
        // the strip starts after it.
        const Vec2 share = glm::abs(inner[i] - outer[i]) / size;
        list.vertexProperties[i] = {.vertexInner = inner[i],
                                    .vertexOuter = outer[i],
                                    .uvInner = border.inner[i],
                                    .uvOuter = border.outer[i],
                                    .prevT = IsLevel(i) ? share.y : share.x,
                                    .nextT = IsLevel(i) ? share.x : share.y,
                                    .settings = settings[i]};
    }
    return list;
}

/// Around the inner corner: from the outer one along the next side, and then along the side before.
void BubbleImage::AddFan(Mesh& mesh, const VertexPropertiesList& corners, int index) const {
    const VertexProperties& corner = corners[index];
    const uint32_t middle = mesh.Add(At(corner.vertexInner, corner.uvInner));
    if (sideSubdivisions < 1) return;
    // Both halves start at the outer corner with the same scale. Unless maxScale is 1, the curve
    // has to reach 1 at its end, for the strip starts on the unscaled side.
    for (const int side : {index, index - 1}) {
        const Vec2 rim = OnRim(side, corner.uvInner, corner.uvOuter);
        for (int i = 0; i <= sideSubdivisions; ++i) {
            const float part = float(i) / float(sideSubdivisions);
            const Vec2 place = corners.OnSide(side, side == index ? corner.nextT * part : 1 - corner.prevT * part);
            const uint32_t last = mesh.Add(At(glm::mix(corner.vertexInner, place, corner.settings->Scale(part)),
                                              glm::mix(corner.uvOuter, rim, part)));
            if (i > 0) mesh.Triangle(middle, last - 1, last);
        }
    }
}

/// Between the straight inner edge and the curve, from one fan to the next.
void BubbleImage::AddStrip(Mesh& mesh, const VertexPropertiesList& corners, int side) const {
    const VertexProperties &from = corners[side], &to = corners[side + 1];
    const auto inner = [&](float part) {
        return At(glm::mix(from.vertexInner, to.vertexInner, part), glm::mix(from.uvInner, to.uvInner, part));
    };
    const auto outer = [&](float part) {
        return At(corners.OnSide(side, glm::mix(from.nextT, 1 - to.prevT, part)),
                  OnRim(side, inner(part).uv, from.uvOuter));
    };
    for (int i = 0; i < iterations; ++i) {
        // The end of one piece is computed just like the start of the next, so no gap opens
        // between them.
        const float a = float(i) / float(iterations), b = float(i + 1) / float(iterations);
        mesh.Quad(inner(a), outer(a), outer(b), inner(b));
    }
}

void BubbleImage::Build(Mesh& mesh) {
    // GetVertexPropertiesList reads the sprite's border without a check of its own.
    if (!sprite) return;
    const VertexPropertiesList corners = GetVertexPropertiesList();
    for (int corner = 0; corner < 4; ++corner) AddFan(mesh, corners, corner);
    for (int side = 0; side < 4; ++side) AddStrip(mesh, corners, side);
    const auto centre = [&](int corner) { return At(corners[corner].vertexInner, corners[corner].uvInner); };
    mesh.Quad(centre(0), centre(1), centre(2), centre(3));
}
