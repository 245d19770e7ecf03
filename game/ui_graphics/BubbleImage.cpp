#include "game/ui_graphics/BubbleImage.h"

#include "game/shared/math/QzMath.h"
#include "game/ui_graphics/SpriteBorder.h"

using namespace engine;

REGISTER(BubbleImage)

Vec2 BubbleImage::VertexSettings::ToLocalControlPoint(Vec2 fromVertex, Vec2 toVertex, Vec2 controlPoint) {
    const Vec2 way = toVertex - fromVertex;
    return fromVertex + way * controlPoint.y + Vec2(way.y, -way.x) * controlPoint.x;
}

float BubbleImage::VertexSettings::Scale(float part) const {
    return glm::mix(maxScale, 1.f, glm::clamp(scaleCurve.At(part), 0.f, 1.f));
}

void BubbleImage::Build(Mesh& mesh) {
    if (!sprite) return;
    const SpriteBorder border(*sprite);
    const std::array<const VertexSettings*, 4> settings{&bottomLeft, &bottomRight, &topRight, &topLeft};
    const uint32_t white = Pack({});

    const Vec2 low = LocalRect().Min(), high = LocalRect().Max(), size = glm::max(high - low, Vec2(0.01f));
    // In a rectangle smaller than its borders, these shrink together.
    const Vec4 thick = sprite->border;
    const float fit =
        std::min({1.f, size.x / std::max(thick.x + thick.z, 0.01f), size.y / std::max(thick.y + thick.w, 0.01f)});
    const Vec2 innerLow = low + Vec2(thick) * fit, innerHigh = high - Vec2(thick.z, thick.w) * fit;
    const std::array<Vec2, 4> outer{low, {high.x, low.y}, high, {low.x, high.y}};
    const std::array<Vec2, 4> inner{innerLow, {innerHigh.x, innerLow.y}, innerHigh, {innerLow.x, innerHigh.y}};

    const auto next = SpriteBorder::Next, previous = SpriteBorder::Previous;
    const auto onSide = [&](int side, float part) {
        const Vec2 from = outer[side], to = outer[next(side)];
        return QzMath::CubicBezier(from, VertexSettings::ToLocalControlPoint(from, to, settings[side]->controlPoint2),
                                   VertexSettings::ToLocalControlPoint(to, from, settings[next(side)]->controlPoint1),
                                   to, part);
    };
    // How much of a side belongs to a corner at one of its ends.
    const auto share = [&](int side, int corner) {
        const Vec2 part = glm::abs(inner[corner] - outer[corner]) / size;
        return side % 2 == 0 ? part.x : part.y;
    };

    for (int corner = 0; corner < 4; ++corner) {
        const uint32_t middle = mesh.Add({{inner[corner], 0}, border.inner[corner], white});
        for (const int side : {corner, previous(corner)}) {
            const float end = share(side, corner);
            for (int i = 0; i <= sideSubdivisions && sideSubdivisions > 0; ++i) {
                const float part = float(i) / float(sideSubdivisions);
                const Vec2 place = onSide(side, side == corner ? end * part : 1 - end * part);
                const uint32_t last = mesh.Add({{glm::mix(inner[corner], place, settings[corner]->Scale(part)), 0},
                                                glm::mix(border.outer[corner], border.Rim(side, corner), part),
                                                white});
                if (i > 0) mesh.Triangle(middle, last - 1, last);
            }
        }
    }
    for (int side = 0; side < 4; ++side) {
        const int to = next(side);
        const float begin = share(side, side), end = 1 - share(side, to);
        const auto across = [&](float part) {  // an inner and an outer point
            return std::pair<Vertex, Vertex>{{{glm::mix(inner[side], inner[to], part), 0},
                                              glm::mix(border.inner[side], border.inner[to], part),
                                              white},
                                             {{onSide(side, glm::mix(begin, end, part)), 0},
                                              glm::mix(border.Rim(side, side), border.Rim(side, to), part),
                                              white}};
        };
        for (int i = 0; i < iterations; ++i) {
            const auto [innerA, outerA] = across(float(i) / float(iterations));
            const auto [innerB, outerB] = across(float(i + 1) / float(iterations));
            mesh.Quad(innerA, outerA, outerB, innerB);
        }
    }
    const auto centre = [&](int corner) { return Vertex{{inner[corner], 0}, border.inner[corner], white}; };
    mesh.Quad(centre(0), centre(1), centre(2), centre(3));
}
