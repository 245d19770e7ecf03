/*
 * Two geometry samples: one computes the outer tangents of two circles, the other builds a flat
 * grid mesh with slightly displaced corners. They share no state. FindOuterTangents works on its
 * arguments alone, while DoUpdateMesh reads the component's fields and rebuilds the whole mesh on
 * each call.
 */
#include "game/shared/effects/Samples.h"

#include "engine/core/Application.h"
#include "engine/render/MeshRenderer.h"

using namespace engine;

REGISTER(RocketDemo)
REGISTER(MeshRendererDemo)

RocketDemo::Tangents RocketDemo::FindOuterTangents(const Circle& c1, const Circle& c2) {
    const Circle &small = c1.radius <= c2.radius ? c1 : c2, &big = c1.radius <= c2.radius ? c2 : c1;
    const Vec2 way(big.position - small.position);
    // `gamma` is the direction from the smaller centre to the bigger, `beta` the tilt of the
    // tangents against it. Radii 1 and 2 with centres 2 apart give asin(0.5), 30 degrees; equal
    // radii give 0. The centres must be apart by at least the difference of the radii, and not
    // coincide, or the result is not a number.
    const float gamma = std::atan2(way.y, way.x), beta = std::asin((big.radius - small.radius) / glm::length(way));
    const float first = gamma + beta, second = gamma - beta + 3.1415927f;
    const auto on = [](const Circle& circle, float angle) {
        // A touching point lies a quarter turn ahead of the tangent's direction, at the circle's
        // radius.
        return circle.position + Vec3(-std::sin(angle), std::cos(angle), 0) * circle.radius;
    };
    return {gamma, beta,          first,         first,          second,        small,
            big,   on(c1, first), on(c2, first), on(c1, second), on(c2, second)};
}

void MeshRendererDemo::Init() { GetObject().GetOrAdd<MeshRenderer>(); }

void MeshRendererDemo::DoUpdateMesh() {
    Init();
    Mesh& mesh = Get<MeshRenderer>()->mesh;
    mesh.Clear();
    // Centres the grid on the object: 5 columns of 0.2 reach from -0.5 to 0.5.
    const Vec2 cells(columns, rows), start = -cells * distance / 2.0f;
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            const float angle = Random::Effects().Range(0.0f, 6.2831853f), off = std::sqrt(Random::Effects().Value());
            const Vec2 jitter = Vec2(std::cos(angle), std::sin(angle)) * off * 0.1f, corner(column, row);
            auto& vertex = mesh.vertices.emplace_back();
            vertex.position = Vec3(start + (corner + jitter) * distance, 0);
            // Uses the corner without its jitter; the lower bound of 1 avoids dividing by zero
            // when there are no rows or columns.
            vertex.uv = corner / glm::max(cells, Vec2(1));
            if (column == columns || row == rows) continue;
            // Relies on vertices being added row by row, as GetIndex counts them. With 5 columns
            // the first cell has i = 0 and above = 6, giving the triangles 0, 1, 6 and 1, 7, 6,
            // both wound the same way.
            const int i = GetIndex(column, row, columns), above = i + columns + 1;
            for (const int index : {i, i + 1, above, i + 1, above + 1, above}) mesh.indices.push_back(index);
        }
}
