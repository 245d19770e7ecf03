#include "engine/render/Line.h"

namespace engine {

void AddLine(Mesh& mesh, std::span<const LinePoint> points, bool closed, const Sprite* sprite) {
    const size_t count = points.size();
    if (count < 2) return;
    const Vec2 uvMin = sprite ? sprite->uvMin : Vec2(0, 1), uvMax = sprite ? sprite->uvMax : Vec2(1, 0);
    const auto direction = [&](size_t from, size_t to) {
        const Vec2 way(points[to % count].position - points[from % count].position);
        const float length = glm::length(way);
        return length > 1e-6f ? way / length : Vec2(0);
    };
    const uint32_t first = uint32_t(mesh.vertices.size());
    const size_t steps = closed ? count + 1 : count;
    for (size_t i = 0; i < steps; ++i) {
        const LinePoint& point = points[i % count];
        const bool start = i == 0 && !closed, end = i + 1 == count && !closed;
        Vec2 before = start ? Vec2(0) : direction(i + count - 1, i), after = end ? Vec2(0) : direction(i, i + 1);
        if (before == Vec2(0)) before = after;
        if (after == Vec2(0)) after = before;
        // The corner's outer point lies on the line between both directions; at a sharp turn it would run far away.
        const Vec2 middle = before + after, along = glm::length(middle) > 1e-3f ? glm::normalize(middle) : after;
        const Vec2 side = Vec2(-along.y, along.x) * point.width / 2.f / std::max(glm::dot(along, after), 0.5f);
        const float u = glm::mix(uvMin.x, uvMax.x, float(i) / float(steps - 1));
        const uint32_t color = Pack(point.color);
        mesh.Add({point.position - Vec3(side, 0), {u, uvMin.y}, color});
        mesh.Add({point.position + Vec3(side, 0), {u, uvMax.y}, color});
    }
    for (uint32_t i = first; i + 3 < mesh.vertices.size(); i += 2) {
        mesh.Triangle(i, i + 2, i + 3);
        mesh.Triangle(i + 3, i + 1, i);
    }
}

}  // namespace engine
