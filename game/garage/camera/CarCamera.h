#pragma once
#include "engine/render/Camera.h"
#include "game/garage/model/CarColliders.h"
#include "game/shared/math/QzMath.h"

class CameraSetups;
class InputHandler;

/// Looks at the car from an orbit that the player turns with a finger and zooms with two, and travels between named poses.
/// Sits at the middle of its orbit; the camera itself is a child.
class CarCamera : public engine::Component {
public:
    /// A pose, and how far the player may turn away from it.
    struct Settings {
        FIELDS(Settings, engine::Record, settingsName, rotationCenter, cameraDistance, fov, startHorizontalAngle,
               startVerticalAngle, verticalAngleRange, useHorizontalAngleRange, horizontalAngleRange, horizontalAngleSpeed,
               verticalAngleSpeed, changeAnglesAtStart)
        std::string settingsName;
        engine::Vec3 rotationCenter{0, 0.6f, 0};  // in the world
        float cameraDistance = 7;
        float fov = 33.1f;
        float startHorizontalAngle = 0, startVerticalAngle = 0;  // degrees; 0 looks along z, from the height of the middle
        QzMath::FloatRange verticalAngleRange{0, 45};
        bool useHorizontalAngleRange = false;
        QzMath::FloatRange horizontalAngleRange;                       // around the start angle
        float horizontalAngleSpeed = 0.2f, verticalAngleSpeed = 0.2f;  // degrees a pixel
        bool changeAnglesAtStart = true;                               // else the player keeps looking from the same side
    };
    FIELDS(CarCamera, engine::Component, mainCamera, settings, cameraSetups)

    engine::Ref<engine::Camera> mainCamera;
    Settings settings;  // the standard pose
    engine::Ref<CameraSetups> cameraSetups;

    /// Once the car's scene has loaded.
    void Init(const engine::Ref<InputHandler>& inputHandler);
    /// Back to the whole car, seen from the nearest of its four corners.
    void SetStandardSettings();
    void AnimateIntoSettings(const Settings& pose) { AnimateIntoSettings(pose, pose.changeAnglesAtStart); }
    void AnimateIntoSettings(const Settings& pose, bool updateAngle);
    /// The pose of that name; null when this car has none.
    const Settings* GetCarCamera(std::string_view name) const;
    /// Turns the view as a finger does that moves by so many pixels.
    void Move(engine::Vec2 distance);

    /// On its way to another pose: touches wait until it is there.
    bool IsMoving() const { return left_ > 0; }
    float BlendDuration() const { return duration_; }  // of the latest way

    engine::Vec3 cameraForward() const { return mainCamera->GetObject().Rotation() * engine::Vec3(0, 0, 1); }
    engine::Vec3 WorldToScreenPoint(engine::Vec3 world) const { return mainCamera->ToScreen(world); }
    Ray ScreenPointToRay(engine::Vec2 pixel) const;

    void Update() override;

private:
    /// Where a camera looks from: around a point, at an angle and a distance.
    struct View {
        engine::Vec3 center{0};
        float horizontal = 0, vertical = 0, distance = 1, fov = 33.1f;
    };
    View Present() const;
    View Goal() const;
    void Place(const View& view);
    void HandleInput();
    void Zoom(float fov);

    Settings used_;
    engine::Ref<InputHandler> inputHandler_;
    float horizontal_ = 0, vertical_ = 0, fov_ = 33.1f;
    int touch_ = -1;
    engine::Vec2 last_{0}, inertia_{0};
    float pinch_ = 0, pinchFov_ = 0;
    View from_;
    float left_ = 0, duration_ = 0;
};
