#include "engine/physics/Solid.h"

#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"

namespace engine {

REGISTER(BoxSolid)
REGISTER(MeshSolid)
REGISTER(PointSolid)

namespace {

/// 0 from inside, less than 0 when the line misses the box.
float DistanceToBox(Vec3 from, Vec3 along, Vec3 low, Vec3 high) {
    float enters = 0, leaves = std::numeric_limits<float>::max();
    for (int axis = 0; axis < 3; ++axis) {
        if (along[axis] == 0) {
            if (from[axis] < low[axis] || from[axis] > high[axis]) return -1;
            continue;
        }
        const float a = (low[axis] - from[axis]) / along[axis], b = (high[axis] - from[axis]) / along[axis];
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    return enters <= leaves ? enters : -1;
}

}  // namespace

Vec3 TurnedBox::Corner(int number) const {
    return center + rotation * (half * Vec3(number & 1 ? 1 : -1, number & 2 ? 1 : -1, number & 4 ? 1 : -1));
}

/// Two boxes are apart exactly if there is a gap along a side of one of them, or across an edge of each.
bool TurnedBox::Overlaps(const TurnedBox& other) const {
    const Vec3 between = other.center - center;
    if (glm::length(between) > glm::length(half) + glm::length(other.half)) return false;
    const glm::mat3 mine = glm::mat3_cast(rotation), theirs = glm::mat3_cast(other.rotation);
    const auto hasGap = [&](Vec3 along) {
        const float reach = glm::dot(half, glm::abs(along * mine)) + glm::dot(other.half, glm::abs(along * theirs));
        return std::abs(glm::dot(between, along)) > reach + 1e-5f;
    };
    for (int i = 0; i < 3; ++i) {
        if (hasGap(mine[i]) || hasGap(theirs[i])) return false;
        for (int j = 0; j < 3; ++j)
            if (hasGap(glm::cross(mine[i], theirs[j]))) return false;
    }
    return true;
}

std::optional<Vec3> TurnedBox::WayOut(Vec3 point) const {
    const Vec3 inside = glm::conjugate(rotation) * (point - center), depth = half - glm::abs(inside);
    const int axis = depth.x < depth.y && depth.x < depth.z ? 0 : depth.y < depth.z ? 1 : 2;
    if (depth[axis] <= 0) return {};
    Vec3 way(0);
    way[axis] = std::copysign(depth[axis], inside[axis]);
    return rotation * way;
}

void Solid::OnEnable() { Physics::Current().Add(*this); }

void Solid::OnDisable() {
    touching_.clear();
    last_.reset();
}

TurnedBox Solid::InWorld(Vec3 center, Vec3 size) const {
    const Object& object = GetObject();
    return {object.ToWorld(center), glm::abs(size * object.WorldScale()) / 2.f, object.Rotation()};
}

float Solid::Distance(Vec3 from, Vec3 along) const {
    const TurnedBox box = Box();
    const Quat back = glm::conjugate(box.rotation);
    return DistanceToBox(back * (from - box.center), back * along, -box.half, box.half);
}

const Model* MeshSolid::Shown() const {
    const Ref<MeshRenderer> renderer = Get<MeshRenderer>();
    return renderer ? renderer->model.Get() : nullptr;
}

TurnedBox MeshSolid::Box() const {
    const Model* model = Shown();
    return model ? InWorld((model->Low() + model->High()) / 2.f, model->High() - model->Low())
                 : InWorld(Vec3(0), Vec3(0));
}

float MeshSolid::Distance(Vec3 from, Vec3 along) const {
    const Model* model = Shown();
    return model ? DistanceToModel(from, along, *model, GetObject().World()) : -1;
}

float DistanceToModel(Vec3 from, Vec3 along, const Model& model, const Mat4& place) {
    if (glm::determinant(place) == 0) return -1;  // scaled to nothing
    const Mat4 inside = glm::inverse(place);
    from = Vec3(inside * Vec4(from, 1));
    along = Vec3(inside * Vec4(along, 0));
    if (DistanceToBox(from, along, model.Low(), model.High()) < 0) return -1;

    float nearest = -1;
    const Mesh& mesh = model.Geometry();
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const Vec3 corner = mesh.vertices[mesh.indices[i]].position;
        const Vec3 u = mesh.vertices[mesh.indices[i + 1]].position - corner,
                   v = mesh.vertices[mesh.indices[i + 2]].position - corner;
        const Vec3 across = glm::cross(along, v), to = from - corner;
        const float size = glm::dot(u, across), p = glm::dot(to, across) / size;
        if (!(p >= 0 && p <= 1)) continue;  // also where the line runs along the triangle
        const Vec3 over = glm::cross(to, u);
        const float q = glm::dot(along, over) / size, distance = glm::dot(v, over) / size;
        if (q >= 0 && p + q <= 1 && distance > 0 && (nearest < 0 || distance < nearest)) nearest = distance;
    }
    return nearest;
}

}  // namespace engine
