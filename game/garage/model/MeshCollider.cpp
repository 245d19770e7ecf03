#include "game/garage/model/MeshCollider.h"

REGISTER(MeshCollider)

using namespace engine;

float Distance(const Ray& ray, const Model& model, const Mat4& place) {
    if (glm::determinant(place) == 0) return -1;  // scaled to nothing
    const Mat4 inside = glm::inverse(place);
    const Vec3 from(inside * Vec4(ray.origin, 1)),
        along(inside * Vec4(ray.direction, 0));  // lengths stay those of the ray

    // The box around it first.
    const Vec3 a = (model.Low() - from) / along, b = (model.High() - from) / along, near = glm::min(a, b),
               far = glm::max(a, b);
    if (std::min({far.x, far.y, far.z}) < std::max({near.x, near.y, near.z, 0.0f})) return -1;

    float nearest = -1;
    const Mesh& mesh = model.Geometry();
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const Vec3 corner = mesh.vertices[mesh.indices[i]].position;
        const Vec3 u = mesh.vertices[mesh.indices[i + 1]].position - corner,
                   v = mesh.vertices[mesh.indices[i + 2]].position - corner;
        const Vec3 across = glm::cross(along, v), to = from - corner, over = glm::cross(to, u);
        const float size = glm::dot(u, across);
        if (size == 0) continue;
        const float p = glm::dot(to, across) / size, q = glm::dot(along, over) / size,
                    distance = glm::dot(v, over) / size;
        if (p >= 0 && q >= 0 && p + q <= 1 && distance > 0 && (nearest < 0 || distance < nearest)) nearest = distance;
    }
    return nearest;
}
