/*
 * Turns each camera's settings into matrices, pixel conversions and views for the draw list.
 * Cameras enter a shared list when constructed and leave it when destroyed; Main and ViewAll walk
 * that list. TargetSize and HalfHeight give the extent of the picture, and Matrix, ToScreen and
 * ToWorld all build on them, so drawing and picking agree. ViewAll lets each active base camera
 * add its view, followed by those of its stack.
 */
#include "engine/render/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"

namespace engine {
namespace {

// Borrowed pointers in order of construction, which decides between several cameras that would
// serve as the main one.
std::vector<Camera*> all;

}  // namespace

REGISTER(Camera)

Camera::Camera() { all.push_back(this); }
Camera::~Camera() { std::erase(all, this); }

Ref<Camera> Camera::Main() {
    Ref<Camera> first;
    for (Camera* camera : all) {
        if (!camera->IsActive()) continue;
        if (camera->GetObject().tag == "MainCamera") return camera;
        if (!first) first = camera;
    }
    return first;
}

Vec2 Camera::TargetSize() const {
    const Graphics& graphics = Graphics::Current();
    const Vec2 whole = target ? Vec2(target->Width(), target->Height()) : Vec2(graphics.Width(), graphics.Height());
    // At least one pixel each way, so that a window without height does not lead to a division by
    // zero in the aspect.
    return glm::max(whole * viewport.size, Vec2(1));
}

float Camera::HalfHeight() const {
    const float half = orthographic ? size : std::tan(glm::radians(fieldOfView) / 2);
    // In a 1080 by 1920 window the factor is 16/9 * 1920/1080 = 3.16, so a half height of 5.4
    // becomes 17.07 and the half width 9.6, as in 16:9. Wider windows keep a factor of 1.
    return keepWidth ? half * std::max(1.f, 16.f / 9 * TargetSize().y / TargetSize().x) : half;
}

Mat4 Camera::Matrix() const {
    // For perspective `half` is a tangent, and the arc tangent below makes an angle of it again,
    // with keepWidth already worked in.
    const float aspect = TargetSize().x / TargetSize().y, half = HalfHeight();
    // A flat picture shows what lies behind the camera too.
    const Mat4 projection = orthographic ? glm::orthoLH(-half * aspect, half * aspect, -half, half, -farPlane, farPlane)
                                         : glm::perspectiveLH(2 * std::atan(half), aspect, nearPlane, farPlane);
    // The object's scale does not matter, it may even be 0.
    const Mat4 place = glm::translate(Mat4(1), GetObject().Position()) * glm::mat4_cast(GetObject().Rotation());
    return projection * glm::inverse(place);
}

Vec3 Camera::ToScreen(Vec3 world) const {
    const Vec4 clip = Matrix() * Vec4(world, 1);
    // Clip space runs from -1 to 1, `part` from 0 to 1 across the viewport. A point with w = 0 is
    // left undivided.
    const Vec2 part = (Vec2(clip) / (clip.w != 0 ? clip.w : 1) + 1.f) / 2.f;
    const Vec3 away = world - GetObject().Position();
    return {(part + viewport.position / viewport.size) * TargetSize(),
            glm::dot(away, GetObject().Rotation() * Vec3(0, 0, 1))};
}

Vec3 Camera::ToWorld(Vec2 pixel, float distance) const {
    // The viewport's corner is counted in viewport sizes: position 0.5 and size 0.5 give 1, which
    // is 960 pixels in a window 1920 wide.
    const Vec2 extent = TargetSize(), part = (pixel / extent - viewport.position / viewport.size) * 2.f - 1.f;
    // With perspective the picture widens with the distance; an orthographic one stays the same.
    const float half = HalfHeight() * (orthographic ? 1 : distance);
    return GetObject().Position() +
           GetObject().Rotation() * Vec3(part * Vec2(half * extent.x / extent.y, half), distance);
}

Vec3 Camera::ToPlane(Vec2 pixel, float depth) const {
    const Vec3 near = ToWorld(pixel, 0), far = ToWorld(pixel, 1), ray = far - near;
    // A ray that runs level with the plane never meets it, so the point at distance 1 is returned.
    // Otherwise the ray is scaled: from z = -10 to depth 0 with ray.z = 1 takes 10 lengths.
    return ray.z == 0 ? far : near + ray * ((depth - near.z) / ray.z);
}

void Camera::AddView(DrawList& list, float order) const {
    list.Add(View{.matrix = Matrix(),
                  .eye = GetObject().Position(),
                  .layers = layers,
                  .order = order,
                  .viewport = viewport,
                  .clearColor = clear && !overlay,
                  .background = background,
                  .target = target.get(),
                  .blur = postProcessing ? Graphics::Current().sceneBlur : 0});
}

void Camera::ViewAll(DrawList& list) {
    for (const Camera* camera : all) {
        if (!camera->IsActive() || camera->overlay) continue;
        camera->AddView(list, camera->order);
        // Stacked cameras take the base camera's order, not their own; the stable sort of the
        // views then keeps them in stack order.
        for (const Ref<Camera>& over : camera->stack)
            if (over && over->IsActive()) over->AddView(list, camera->order);
    }
}

}  // namespace engine
