#pragma once
#include "engine/core/Routine.h"
#include "game/garage/camera/CameraSetups.h"
#include "game/garage/model/MeshCollider.h"

class InputHandler;

/// Looks at the car from an orbit that the player turns with a finger and zooms with two. A change of pose puts the
/// main camera at its goal at once; a second camera shows the way there, around the car and never through it.
class CarCamera : public engine::Component {
public:
    using Settings = CameraPose;
    using BlendSettings = CameraBlendSettings;
    /// Of a view that turns on by itself; in units of the display for each frame of 1/60.
    struct InertiaSettings {
        float maxVelocity = 8, dragSpeed = 1, minInertia = 1, affinityToNew = 0.5f;
        engine::Vec2 GetInertia(engine::Vec2 displace) const { return glm::clamp(displace, -maxVelocity, maxVelocity); }
    };
    struct State {
        float horizontalAngle = 0, verticalAngle = 0;
    };
    /// Of the finger that turns the view.
    struct InputState {
        bool isDown = false;
        int touchId = 0;
        engine::Vec2 lastPosition{0}, inertia{0};
    };
    struct AnimateIntoSettingsArguments {
        Settings newSettings;
        bool updateAngle = false;
    };
    FIELDS(CarCamera, engine::Component, easeCurve, mainCamera, movingCamera, settings, cameraSetups, roomLow, roomHigh)

    engine::Curve easeCurve{engine::Ease::InOutSine};
    engine::Ref<engine::Camera> mainCamera, movingCamera;
    Settings settings;  // the standard pose
    engine::Ref<CameraSetups> cameraSetups;
    engine::Vec3 roomLow{-1000}, roomHigh{1000};  // it stays within these corners

    Settings usedSettings;
    InertiaSettings inertiaSettings{.maxVelocity = 100, .dragSpeed = 3};
    State state;
    bool canTouch = true;                            // not on its way to another pose
    float cameraMoveSpeed = 0.25f, minDistance = 1;  // seconds for each unit of a way, and its least length
    float VirtualCameraBlendDuration = 0;            // of the latest way
    engine::Event<float> departed;                   // for so many seconds
    engine::Event<> arrived;

    /// Once the car's scene has loaded.
    void Init(const engine::Ref<InputHandler>& handler);
    /// Back to the whole car, seen from the nearest of its four corners.
    void SetStandardSettings();
    /// The whole car from its front, from `times` as far as usual.
    void ShowFront(float times);
    void AnimateIntoSettings(const Settings& pose) { AnimateIntoSettings({pose, pose.changeAnglesAtStart}); }
    void AnimateIntoSettings(const AnimateIntoSettingsArguments& arguments);
    /// Takes over the view of another camera, and travels from there to the standard pose.
    void ComeBackFrom(const engine::Camera& other);
    const Settings* GetCarCamera(std::string_view name) const;
    /// Turns the view as a finger does that moves so far over the display.
    void Move(engine::Vec2 distance);
    /// Which of the two shows the picture: the main camera, or the moving one.
    void RealCameraSwitch(bool isOpen);
    /// The way leads to where the main camera is.
    void SetTargetVirtualCameraTrans();
    /// The end of this way is the beginning of the next.
    void SwappingVirtualCameras() { std::swap(virtualCamera, targetVirtualCamera); }
    static BlendSettings& blendSettings();

    // Of the picture as it is seen, also on the way.
    engine::Vec3 cameraForward() const { return Seen().GetObject().Rotation() * engine::Vec3(0, 0, 1); }
    engine::Vec3 cameraPosition() const { return Seen().Position(); }
    engine::Vec2 ScreenToViewPortPoint(engine::Vec2 pixel) const;
    engine::Vec3 WorldToScreenPoint(engine::Vec3 world) const { return Seen().ToScreen(world); }
    Ray ScreenPointToRay(engine::Vec2 pixel) const;

    static float GetLocalYAngle(const engine::Object& obj);
    /// The corner of the car from which a heading looks.
    static float SetLocalAngle(float angle);
    static void SetTheSameTrans(engine::Object& trans, const engine::Object& targetTrans);

    void OnEnable() override;
    void Begin() override;
    void Update() override;

private:
    /// Where a camera looks from: around a point, from an angle and a distance.
    struct VirtualCamera {
        engine::Vec3 center{0};
        State angles;
        float distance = -1, fov = 33.1f;
        engine::Vec3 lookAt = center;
    };
    const engine::Camera& Seen() const { return canTouch ? *mainCamera : *movingCamera; }
    VirtualCamera Goal() const {
        return {usedSettings.RotationCenter(GetObject()), state, usedSettings.cameraDistance, fov_};
    }
    void Place(engine::Camera& camera, const VirtualCamera& view) const;
    void UpdateCameraPosition() { Place(*mainCamera, Goal()); }
    engine::Routine DelayedOpenRealCamera();
    void Blend(float part);
    void UpdateInputHandler();
    void UpdateInertia();
    void Pinch();
    void SetFov(float fov);

    VirtualCamera virtualCamera, targetVirtualCamera;  // the ends of the way
    engine::Routine animation;
    float fov_ = 33.1f;
    float widening_ = 1;  // of the view, in the window's present shape
    engine::Ref<InputHandler> inputHandler;
    InputState inputState;
    float startDoubleLength = -1, startFov = 0;
    bool hasPinched_ = false;  // since the last time that no finger was there
};
