#include "game/garage/camera/CarCamera.h"

#include "engine/app/Pace.h"
#include "engine/core/Time.h"
#include "engine/math/LookAlong.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/Through.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/navigation/NavigationManager.h"

REGISTER(CarCamera)

using namespace engine;

namespace {
constexpr float shortestTravel = 0.8f;
constexpr float inertiaFrames = 60;  // a second, by which the speed of a turning view is told

Vec2 Window() { return {Graphics::Current().Width(), Graphics::Current().Height()}; }
/// How much wider a view has to be so that a window higher than the design still shows the car from end to end.
float Widening() { return std::max(1.f, 4.f / 3 * Window().y / Window().x); }
float Widened(float fov, float by) { return glm::degrees(2 * std::atan(std::tan(glm::radians(fov) / 2) * by)); }
/// How far the window's pixels reach on the display.
float UnitsPerPixel() { return Canvas::HeightIn(Window()) / Window().y; }

/// Something lies over the car that fingers would meet instead; the wheel knows no place.
bool IsCovered(const InputHandler& fingers) {
    if (GameModule::UI && !GameModule::UI->OpenedPanels().empty()) return true;
    const auto screens = QzMatch3::NavigationManager::instance();
    const auto* top = screens ? screens->CurrentScreen() : nullptr;
    const auto workbench = fingers.GetInParents<CarWorkbench>();
    return top && workbench && top->gameObject != &workbench->GetObject();
}
}  // namespace

CarCamera::BlendSettings& CarCamera::blendSettings() { return CarsDB::instance()->blendSettings; }

void CarCamera::OnEnable() {
    mainCamera->layers = movingCamera->layers = 1u << ObjectLayer("3DRoom") | 1u << ObjectLayer("3DRoomEnv");
    blendSettings().blendCurve = easeCurve;
    RealCameraSwitch(canTouch);
}

/// A pose without a centre of its own turns around the rig, so that stands in the middle of the car. What hangs on it
/// stays where it was put.
void CarCamera::Begin() {
    const Vec3 way = settings.rotationCenter - Position();
    GetObject().SetPosition(settings.rotationCenter);
    for (const Ref<Object>& child : GetObject().Children()) child->SetPosition(child->Position() - way);
    Pace::Current().frameRate = 60;
}

void CarCamera::Init(const Ref<InputHandler>& handler) {
    inputHandler = handler;
    if (settings.verticalAngleRange.min == 0) settings.verticalAngleRange.min = 5;
    if (settings.startHorizontalAngle == 0) settings.startHorizontalAngle = 120;
    usedSettings = settings;
    state = {settings.startHorizontalAngle, settings.startVerticalAngle};
    fov_ = settings.fov;
    inputState = {};
    UpdateCameraPosition();
}

const CarCamera::Settings* CarCamera::GetCarCamera(std::string_view name) const {
    return cameraSetups ? cameraSetups->GetCarCamera(name) : nullptr;
}

Vec2 CarCamera::ScreenToViewPortPoint(Vec2 pixel) const { return pixel / Window(); }

Ray CarCamera::ScreenPointToRay(Vec2 pixel) const {
    return {cameraPosition(), glm::normalize(Seen().ToWorld(pixel, 1) - cameraPosition())};
}

float CarCamera::GetLocalYAngle(const Object& obj) { return AnglesOf(obj.Rotation() * Vec3(0, 0, 1)).x; }

float CarCamera::SetLocalAngle(float angle) {
    return angle >= 90 && angle < 180 ? 140 : angle >= 0 && angle < 90 ? 40 : angle >= -90 && angle < 0 ? -40 : -140;
}

void CarCamera::SetTheSameTrans(Object& trans, const Object& targetTrans) {
    trans.SetPosition(targetTrans.Position());
    trans.SetRotation(targetTrans.Rotation());
}

/// Before a wall the camera stays nearer to the car and looks wider instead, so that the car keeps its size.
void CarCamera::Place(Camera& camera, const VirtualCamera& view) const {
    const Vec3 away = glm::angleAxis(glm::radians(view.angles.horizontalAngle), Vec3(0, 1, 0)) *
                      glm::angleAxis(glm::radians(view.angles.verticalAngle), Vec3(1, 0, 0)) *
                      Vec3(0, 0, view.distance);
    float part = 1;
    for (int i = 0; i < 3; ++i)
        if (away[i] != 0) part = std::min(part, ((away[i] > 0 ? roomHigh : roomLow)[i] - view.center[i]) / away[i]);
    part = std::max(part, 0.3f);
    camera.GetObject().SetPosition(view.center + away * part);
    camera.GetObject().SetRotation(LookAlong(view.lookAt - camera.Position()));
    camera.fieldOfView = Widened(view.fov, Widening() / part);
}

// --- from pose to pose ---

void CarCamera::RealCameraSwitch(bool isOpen) {
    mainCamera->SetEnabled(isOpen);
    movingCamera->SetEnabled(!isOpen);
}

void CarCamera::SetStandardSettings() {
    settings.startHorizontalAngle = SetLocalAngle(GetLocalYAngle(mainCamera->GetObject()));
    AnimateIntoSettings({settings, true});
}

void CarCamera::ShowFront(float times) {
    Settings pose = settings;
    pose.cameraDistance *= times;
    pose.startHorizontalAngle = 140;
    AnimateIntoSettings({pose, true});
}

void CarCamera::ComeBackFrom(const Camera& other) {
    canTouch = true;
    SetTheSameTrans(mainCamera->GetObject(), other.GetObject());
    mainCamera->fieldOfView = other.fieldOfView;
    SetStandardSettings();
}

/// The way begins wherever the picture is now, also on another way or where a story has put it.
void CarCamera::AnimateIntoSettings(const AnimateIntoSettingsArguments& arguments) {
    const Settings& pose = arguments.newSettings;
    const Vec3 before = cameraPosition(), forward = cameraForward();
    const float distance = std::max(glm::dot(pose.RotationCenter(GetObject()) - before, forward), 0.5f);
    virtualCamera = {before + forward * distance,
                     {AnglesOf(forward).x, AnglesOf(forward).y},
                     -distance,
                     Widened(Seen().fieldOfView, 1 / Widening())};

    usedSettings = pose;
    fov_ = pose.fov;
    if (arguments.updateAngle) state = {pose.startHorizontalAngle, pose.startVerticalAngle};
    inputState = {};
    UpdateCameraPosition();
    SetTargetVirtualCameraTrans();

    const float way = glm::distance(before, mainCamera->Position());
    VirtualCameraBlendDuration =
        way < 0.001f ? 0 : std::max(shortestTravel, cameraMoveSpeed * (std::max(way, minDistance) - minDistance + 1));
    canTouch = false;
    RealCameraSwitch(false);
    departed(VirtualCameraBlendDuration);
    animation = DelayedOpenRealCamera();
    animation.Step();
}

void CarCamera::SetTargetVirtualCameraTrans() {
    targetVirtualCamera = Goal();
    if (usedSettings.lookAtTrans) targetVirtualCamera.lookAt = usedSettings.lookAtTrans->Position();
}

/// Stepped by `Update`, so that it goes on when a hidden scene is shown again.
Routine CarCamera::DelayedOpenRealCamera() {
    co_await Through(VirtualCameraBlendDuration, [this](float time) { Blend(blendSettings().blendCurve.At(time)); });
    RealCameraSwitch(true);
    SwappingVirtualCameras();
    canTouch = true;
    arrived();
}

void CarCamera::Blend(float part) {
    const VirtualCamera &from = virtualCamera, &to = targetVirtualCamera;
    const float turn = std::remainder(to.angles.horizontalAngle - from.angles.horizontalAngle, 360.0f);
    Place(*movingCamera, {glm::mix(from.center, to.center, part),
                          {from.angles.horizontalAngle + turn * part,
                           glm::mix(from.angles.verticalAngle, to.angles.verticalAngle, part)},
                          glm::mix(from.distance, to.distance, part),
                          glm::mix(from.fov, to.fov, part),
                          glm::mix(from.lookAt, to.lookAt, part)});
}

void CarCamera::Update() {
    if (!animation.Step() && inputHandler) UpdateInputHandler();
    if (inputHandler && canTouch && widening_ != Widening()) {  // also when that came on the way to a pose
        widening_ = Widening();
        UpdateCameraPosition();
    }
}

// --- under the player's fingers ---

void CarCamera::UpdateInputHandler() {
    if (Input::Wheel().y != 0 && !IsCovered(*inputHandler)) SetFov(fov_ - Input::Wheel().y);
    auto& [isDown, touchId, lastPosition, inertia] = inputState;
    isDown = isDown && inputHandler->IsDown(touchId);
    if (!isDown) {
        startDoubleLength = -1;
        const auto* pointer = inputHandler->FirstDownPointer();
        if (pointer) {
            inputState = {true, pointer->pointerId, pointer->position};
        } else {
            hasPinched_ = false;
            UpdateInertia();
        }
        return;
    }
    const Vec2 now = inputHandler->Position(touchId),
               moved = (now - std::exchange(lastPosition, now)) * UnitsPerPixel();
    if (Input::TouchCount() == 2) {
        hasPinched_ = true;
        inertia = Vec2(0);
        return Pinch();
    }
    startDoubleLength = -1;
    // The view stays where two fingers have left it, also when one of them leaves a moment later.
    if (hasPinched_) return Move(moved);
    // A long first frame counts in full. Later ones do not: the finger may have been at rest for a part of the last.
    const float frames = Time::RealDelta() * inertiaFrames,
                old = 1 - std::clamp(inertiaSettings.affinityToNew, 0.f, 1.f);
    inertia =
        glm::mix(inertiaSettings.GetInertia(moved / frames), inertia, inertia == Vec2(0) ? std::pow(old, frames) : old);
    if (moved != Vec2(0)) Move(moved);
}

void CarCamera::UpdateInertia() {
    Vec2& inertia = inputState.inertia;
    if (std::max(std::abs(inertia.x), std::abs(inertia.y)) < inertiaSettings.minInertia) return;
    Vec2 way(0);
    for (float frames = Time::RealDelta() * inertiaFrames; frames > 0; --frames) {  // a long frame has several in it
        const float part = std::min(frames, 1.f);
        inertia *= 1 - std::min(part / inertiaFrames * inertiaSettings.dragSpeed, 1.f);
        way += inertia * part;
    }
    Move(way);
}

void CarCamera::Pinch() {
    std::vector<Vec2> fingers;
    for (const Touch& touch : Input::Touches())
        if (touch.held) fingers.push_back(touch.position);
    const float squared = fingers.size() == 2 ? glm::dot(fingers[0] - fingers[1], fingers[0] - fingers[1]) : 0;
    if (squared == 0) return;
    if (startDoubleLength < 0) {
        startDoubleLength = squared;
        startFov = fov_;
    }
    SetFov(startFov / (squared / startDoubleLength));
}

void CarCamera::Move(Vec2 distance) {
    state.horizontalAngle += distance.x * usedSettings.horizontalAngleSpeed;
    state.verticalAngle =
        usedSettings.verticalAngleRange.Clamp(state.verticalAngle - distance.y * usedSettings.verticalAngleSpeed);
    if (usedSettings.useHorizontalAngleRange)
        state.horizontalAngle =
            usedSettings.horizontalAngleRange.ClampWithInit(state.horizontalAngle, usedSettings.startHorizontalAngle);
    UpdateCameraPosition();
}

void CarCamera::SetFov(float fov) {
    fov_ = std::clamp(fov, settings.fov - 20, settings.fov + 10);
    UpdateCameraPosition();
}
