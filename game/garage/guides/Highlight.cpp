#include "game/garage/guides/Highlight.h"

#include "engine/core/Time.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace Highlight {

Vec2 SizeOnCanvas(const Object& object) {
    const Ref<Canvas> canvas = object.GetInParents<Canvas>();
    const Vec2 scale = canvas ? Vec2(object.WorldScale() / canvas->Root()->GetObject().WorldScale()) : Vec2(1);
    return object.LocalRect().size * glm::abs(scale);
}

Rect BoundsIn(const Object& space, const Object& object) {
    const Rect own = object.LocalRect();
    const Vec2 a(space.ToLocal(object.ToWorld({own.Min(), 0}))), b(space.ToLocal(object.ToWorld({own.Max(), 0})));
    return {glm::min(a, b), glm::abs(b - a)};
}

void AddFrame(Mesh& mesh, Rect outer, Rect hole) {
    for (const Rect& rect : {outer, hole})
        for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
            mesh.Add({.position = {rect.position + rect.size * corner, 0}});
    for (uint32_t side = 0; side < 4; ++side) {
        const uint32_t next = (side + 1) % 4;
        mesh.Triangle(side, side + 4, next + 4);
        mesh.Triangle(next + 4, next, side);
    }
}

void PointAt(Object& finger, Vec2 place, Rect screen) {
    const bool isLow = place.y < screen.position.y + screen.size.y * 0.2f;
    finger.SetLocalPosition({place, 0});
    finger.SetLocalScale({1, isLow ? -1 : 1, 1});
}

bool ControlWatch::IsLost() {
    constexpr float patience = 2, longPatience = 20;  // seconds: its screen is gone, or does not show it yet
    if (!control_) return true;
    missed_ = control_->IsActive() && control_->IsInteractable() ? 0 : missed_ + Time::Delta();
    const Object* screen = control_->GetObject().Parent();
    return missed_ >= (!screen || screen->IsActive() ? longPatience : patience);
}

bool ControlWatch::IsInFront() const {
    const Object& control = control_->GetObject();
    const Ref<Graphic> under = Single<Interface>()->Under(Interface::WindowPosition(control));
    return under && under->GetObject().IsWithin(&control);
}

}  // namespace Highlight
