#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// An area of the world's x-y plane that can be found at a point and touched. Where several overlap, the one with the
/// highest `order` is on top; of equals the one nearer to the viewer (smaller z), then the newer one.
class Collider : public Component {
    FIELDS(Collider, Component, offset, order)
public:
    Collider();
    ~Collider() override;

    Vec2 offset{0};
    int order = 0;

    bool ContainsPoint(Vec2 world) const;
    /// The topmost one at a point.
    static Ref<Collider> At(Vec2 world);

protected:
    virtual bool Covers(Vec2 local) const = 0;  // in the object's space, less the offset
};

class BoxCollider : public Collider {
    FIELDS(BoxCollider, Collider, size)
public:
    Vec2 size{1, 1};

protected:
    bool Covers(Vec2 p) const override { return std::abs(p.x) * 2 <= size.x && std::abs(p.y) * 2 <= size.y; }
};

}  // namespace engine
