#include "game/garage/camera/CarCamera.h"

#include "engine/core/Ease.h"
#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "game/garage/model/LookAlong.h"
#include "game/shared/input/InputHandler.h"

REGISTER(CarCamera)
REGISTER(CameraSettings)

using namespace engine;

namespace {

constexpr float travelSpeed = 0.25f, shortestTravel = 0.8f;  // seconds a unit, and at least
constexpr float brake = 3, slowest = 1;                      // of a view that turns on by itself; units a frame of 1/60
constexpr float fastest = 100;

/// Angles of a direction in which something looks: around the vertical, and downwards.
Vec2 AnglesOf(Vec3 direction) {
    const float length = glm::length(direction);
    if (length == 0) return Vec2(0);
    return {glm::degrees(std::atan2(direction.x, direction.z)),
            glm::degrees(std::asin(std::clamp(-direction.y / length, -1.0f, 1.0f)))};
}

float ShortWay(float from, float to) { return std::remainder(to - from, 360.0f); }

/// How far the window's pixels reach on the display.
float UnitsPerPixel() {
    const Vec2 window(Graphics::Current().Width(), Graphics::Current().Height());
    return Canvas::HeightIn(window) / window.y;
}

}  // namespace

Vec3 CarCamera::View::Position() const {
    return center + glm::angleAxis(glm::radians(horizontal), Vec3(0, 1, 0)) *
                        glm::angleAxis(glm::radians(vertical), Vec3(1, 0, 0)) * Vec3(0, 0, -distance);
}

void CarCamera::Init(const Ref<InputHandler>& inputHandler) {
    inputHandler_ = inputHandler;
    if (settings.verticalAngleRange.min == 0) settings.verticalAngleRange.min = 5;
    if (settings.startHorizontalAngle == 0) settings.startHorizontalAngle = 120;
    used_ = settings;
    left_ = 0;
    inertia_ = Vec2(0);
    view_ = {used_.rotationCenter, used_.startHorizontalAngle, used_.startVerticalAngle, used_.cameraDistance,
             used_.fov};
    Place(view_);
}

void CarCamera::SetStandardSettings() {
    const float heading = AnglesOf(cameraForward()).x;
    settings.startHorizontalAngle = heading >= 90 && heading < 180  ? 140
                                    : heading >= 0 && heading < 90  ? 40
                                    : heading >= -90 && heading < 0 ? -40
                                                                    : -140;
    AnimateIntoSettings(settings, true);
}

/// The way begins wherever the camera is now, also when a story has put it there.
void CarCamera::AnimateIntoSettings(const Settings& pose, bool updateAngle) {
    const Object& eye = mainCamera->GetObject();
    const Vec3 before = eye.Position();
    const Vec2 angles = AnglesOf(cameraForward());
    const float distance = std::max(glm::dot(pose.rotationCenter - before, cameraForward()), 0.5f);
    from_ = {before + cameraForward() * distance, angles.x, angles.y, distance, mainCamera->fieldOfView};

    used_ = pose;
    inertia_ = Vec2(0);
    touch_.reset();
    view_.center = pose.rotationCenter;
    view_.distance = pose.cameraDistance;
    view_.fov = pose.fov;
    if (updateAngle) {
        view_.horizontal = pose.startHorizontalAngle;
        view_.vertical = pose.startVerticalAngle;
    }
    const float way = glm::distance(before, view_.Position());
    left_ = duration_ = way < 0.001f ? 0 : std::max(shortestTravel, travelSpeed * way);
    if (!left_) Place(view_);
}

std::optional<CarCamera::Settings> CarCamera::GetCarCamera(std::string_view name) const {
    const Ref<Object> marker = cameraSetups && !name.empty() ? cameraSetups->Find(name) : nullptr;
    const Ref<CameraSettings> pose = marker ? marker->Get<CameraSettings>() : nullptr;
    return pose ? std::optional(pose->LoadSettings()) : std::nullopt;
}

Ray CarCamera::ScreenPointToRay(Vec2 pixel) const {
    const Vec3 eye = mainCamera->GetObject().Position();
    return {eye, glm::normalize(mainCamera->ToWorld(pixel, 1) - eye)};
}

CarCamera::View CarCamera::Present() const {
    if (!IsMoving()) return view_;
    const float part = Evaluate(Ease::InOutSine, 1 - left_ / duration_);
    return {glm::mix(from_.center, view_.center, part),
            from_.horizontal + ShortWay(from_.horizontal, view_.horizontal) * part,
            glm::mix(from_.vertical, view_.vertical, part), glm::mix(from_.distance, view_.distance, part),
            glm::mix(from_.fov, view_.fov, part)};
}

/// Before a wall the camera stays nearer to the car and looks wider instead, so that the car keeps its size.
void CarCamera::Place(const View& view) {
    const Vec3 away = view.Position() - view.center;
    float part = 1;
    for (int i = 0; i < 3; ++i)
        if (away[i] != 0) part = std::min(part, ((away[i] > 0 ? roomHigh : roomLow)[i] - view.center[i]) / away[i]);
    part = std::max(part, 0.3f);
    Object& eye = mainCamera->GetObject();
    eye.SetPosition(view.center + away * part);
    eye.SetRotation(LookAlong(-away));
    mainCamera->fieldOfView = glm::degrees(2 * std::atan(std::tan(glm::radians(view.fov) / 2) / part));
}

void CarCamera::Update() {
    if (IsMoving()) {
        left_ = std::max(left_ - Time::Delta(), 0.0f);
        Place(Present());
    } else if (inputHandler_) {
        HandleInput();
    }
}

void CarCamera::HandleInput() {
    if (const float wheel = Input::TouchCount() < 2 ? Input::Pinch() : 0)
        SetFov(view_.fov - wheel * UnitsPerPixel() * 0.1f);

    if (touch_ && !inputHandler_->IsDown(*touch_)) touch_.reset();
    if (!touch_) {
        pinchDistance_ = 0;
        if (const auto* pointer = inputHandler_->FirstDownPointer()) {
            touch_ = pointer->pointerId;
            last_ = pointer->position;
            inertia_ = Vec2(0);
        } else if (std::max(std::abs(inertia_.x), std::abs(inertia_.y)) >= slowest) {
            inertia_ *= 1 - std::min(Time::RealDelta() * brake, 1.0f);
            Move(inertia_ * Time::RealDelta() * 60.0f);
        }
        return;
    }
    if (Input::TouchCount() == 2) {
        std::vector<Vec2> fingers;
        for (const Touch& touch : Input::Touches())
            if (touch.held) fingers.push_back(touch.position);
        const float distance = fingers.size() == 2 ? glm::distance(fingers[0], fingers[1]) : 0;
        if (distance == 0) return;
        if (pinchDistance_ == 0) {
            pinchDistance_ = distance;
            pinchFov_ = view_.fov;
        }
        const float spread = distance / pinchDistance_;
        SetFov(pinchFov_ / (spread * spread));
        last_ = inputHandler_->Position(*touch_);
        return;
    }
    pinchDistance_ = 0;
    const Vec2 now = inputHandler_->Position(*touch_), moved = (now - std::exchange(last_, now)) * UnitsPerPixel();
    inertia_ = glm::mix(inertia_, glm::clamp(moved, -fastest, fastest), 0.5f);
    if (moved != Vec2(0)) Move(moved);
}

void CarCamera::Move(Vec2 distance) {
    view_.horizontal += distance.x * used_.horizontalAngleSpeed;
    view_.vertical = used_.verticalAngleRange.Clamp(view_.vertical - distance.y * used_.verticalAngleSpeed);
    if (used_.useHorizontalAngleRange)
        view_.horizontal = used_.horizontalAngleRange.ClampWithInit(view_.horizontal, used_.startHorizontalAngle);
    Place(view_);
}

void CarCamera::SetFov(float fov) {
    view_.fov = std::clamp(fov, settings.fov - 20, settings.fov + 10);
    Place(view_);
}

CarCamera::Settings CameraSettings::LoadSettings() const {
    const Vec3 way = lookAt - Position();
    const Vec2 angles = AnglesOf(way);
    return {.rotationCenter = lookAt,
            .cameraDistance = glm::length(way),
            .fov = fov,
            .startHorizontalAngle = angles.x,
            .startVerticalAngle = angles.y,
            .useHorizontalAngleRange = useHorizontalAngleRange,
            .horizontalAngleRange = horizontalAngleRange,
            .changeAnglesAtStart = changeAnglesAtStart};
}
