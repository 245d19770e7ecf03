/*
 * Enters canvases with the Interface and fits those at the top to the window or to a camera's
 * view. Fit sets position, scale and frame together, so that what lies below counts in design
 * units whatever the pixels are.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Interface.h"

namespace engine {

REGISTER(Canvas)

Ref<Canvas> Canvas::Root() const {
    // The walk goes on to the top, so the outermost canvas wins; objects without one in between
    // don't end it.
    const Canvas* root = this;
    for (const Object* at = &GetObject(); at; at = at->Parent())
        if (const Ref<Canvas> canvas = at->Get<Canvas>()) root = canvas.Get();
    return const_cast<Canvas*>(root);
}

void Canvas::Awake() { Single<Interface>()->Add(this); }
void Canvas::OnDestroy() {
    if (Interface* interface = Single<Interface>()) interface->Remove(this);
}

void Canvas::OnEnable() {
    if (IsRoot()) Fit();
}

void Canvas::Fit() {
    if (space == CanvasSpace::World) return;
    const Graphics& graphics = Graphics::Current();
    const Vec2 window(graphics.Width(), graphics.Height());
    Object& object = GetObject();
    // A window of 1080 by 1920 gives a height of 3413.3 units, a scale of 0.5625 and a width of
    // 1920 units.
    const float height = HeightIn(window);
    float scale = window.y / height;
    if (space == CanvasSpace::Overlay) {
        if (object.LocalPosition() != Vec3(window / 2.f, 0)) object.SetLocalPosition(Vec3(window / 2.f, 0));
    } else {
        const Ref<engine::Camera> viewer = Viewer();
        if (!viewer) return;
        const Vec3 middle = viewer->ToWorld(window / 2.f, distance),
                   top = viewer->ToWorld({window.x / 2, window.y}, distance);
        // From the middle to the top edge is half of what the camera sees at this distance;
        // doubled and divided, it gives world units per canvas unit.
        scale = glm::length(top - middle) * 2 / height;
        if (object.Position() != middle) object.SetPosition(middle);
        if (object.Rotation() != viewer->GetObject().Rotation()) object.SetRotation(viewer->GetObject().Rotation());
    }
    if (object.LocalScale() != Vec3(scale)) object.SetLocalScale(scale);
    const Vec2 size(height * window.x / window.y, height);
    if (!object.HasFrame() || object.Size() != size || object.GetFrame().pivot != Vec2(0.5f))
        object.SetFrame({.anchored = Vec2(object.LocalPosition()), .sizeDelta = size});
}

}  // namespace engine
