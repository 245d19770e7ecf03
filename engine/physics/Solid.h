#pragma once
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

class Model;
class Solid;

/// A box as it stands in the world, turned any way.
struct TurnedBox {
    Vec3 center{0}, half{0};
    Quat rotation{1, 0, 0, 0};

    Vec3 Corner(int number) const;  ///< 0 to 7
    bool Overlaps(const TurnedBox& other) const;
    /// The shortest way out for a point inside; none for one outside.
    std::optional<Vec3> WayOut(Vec3 point) const;
};

/// What a component does when the solid of its object begins to touch another.
class CollisionHandler {
public:
    virtual ~CollisionHandler() = default;
    virtual void OnCollisionEnter(Solid& other) = 0;
};

/// The room that an object takes in three dimensions. Disabled, it touches nothing.
class Solid : public Component {
    FIELDS(Solid, Component, isTrigger)
public:
    bool isTrigger = false;  ///< notices and is noticed, but stops no body and no ray

    virtual TurnedBox Box() const = 0;
    /// How many times `along` it is from `from` to its surface; less than 0 when the line misses it.
    virtual float Distance(Vec3 from, Vec3 along) const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    TurnedBox InWorld(Vec3 center, Vec3 size) const;

private:
    friend class Physics;
    std::vector<Ref<Solid>> touching_;
    std::optional<Vec3> last_;  // its middle a frame ago
};

class BoxSolid : public Solid {
    FIELDS(BoxSolid, Solid, center, size)
public:
    Vec3 center{0}, size{1};

    TurnedBox Box() const override { return InWorld(center, size); }
};

/// The model that its object shows: rays and points meet its triangles, other things the box around them.
class MeshSolid : public Solid {
    FIELDS(MeshSolid, Solid)
public:
    TurnedBox Box() const override;
    float Distance(Vec3 from, Vec3 along) const override;

private:
    const Model* Shown() const;
};

/// Something small and fast. Its whole way since the last frame counts, so it passes through nothing.
class PointSolid : public Solid {
    FIELDS(PointSolid, Solid)
public:
    TurnedBox Box() const override { return InWorld(Vec3(0), Vec3(0)); }
    float Distance(Vec3, Vec3) const override { return -1; }
};

/// How many times `along` it is from `from` to a model that stands at `place`; less than 0 when the line misses it.
float DistanceToModel(Vec3 from, Vec3 along, const Model& model, const Mat4& place);

}  // namespace engine
