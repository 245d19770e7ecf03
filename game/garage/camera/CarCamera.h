#pragma once
#include <optional>

#include "engine/render/Camera.h"
#include "game/garage/model/CarColliders.h"
#include "game/shared/math/QzMath.h"

class InputHandler;

/// Looks at the car from an orbit that the player turns with a finger and zooms with two, and travels between named
/// poses. The camera itself is a child.
class CarCamera : public engine::Component {
public:
    /// A pose, and how far the player may turn away from it. Angles in degrees; horizontally, 0 looks along the world's
    /// z.
    struct Settings {
        FIELDS(Settings, engine::Record, rotationCenter, cameraDistance, fov, startHorizontalAngle, startVerticalAngle,
               verticalAngleRange, useHorizontalAngleRange, horizontalAngleRange, horizontalAngleSpeed,
               verticalAngleSpeed, changeAnglesAtStart)
        engine::Vec3 rotationCenter{0, 0.6f, 0};
        float cameraDistance = 7;
        float fov = 33.1f;
        float startHorizontalAngle = 0, startVerticalAngle = 0;
        QzMath::FloatRange verticalAngleRange{0, 45};
        bool useHorizontalAngleRange = false;
        QzMath::FloatRange horizontalAngleRange;                       // around the start angle
        float horizontalAngleSpeed = 0.2f, verticalAngleSpeed = 0.2f;  // for each unit of the display
        bool changeAnglesAtStart = true;  // else the player keeps looking from the same side
    };
    FIELDS(CarCamera, engine::Component, mainCamera, settings, cameraSetups, roomLow, roomHigh)

    engine::Ref<engine::Camera> mainCamera;
    Settings settings;                            // the standard pose
    engine::Ref<engine::Object> cameraSetups;     // its children are the other poses, see CameraSettings
    engine::Vec3 roomLow{-1000}, roomHigh{1000};  // it stays within these corners

    /// Once the car's scene has loaded.
    void Init(const engine::Ref<InputHandler>& inputHandler);
    /// Back to the whole car, seen from the nearest of its four corners.
    void SetStandardSettings();
    void AnimateIntoSettings(const Settings& pose) { AnimateIntoSettings(pose, pose.changeAnglesAtStart); }
    void AnimateIntoSettings(const Settings& pose, bool updateAngle);
    std::optional<Settings> GetCarCamera(std::string_view name) const;
    /// Turns the view as a finger does that moves so far over the display.
    void Move(engine::Vec2 distance);

    /// On its way to another pose: touches wait until it is there.
    bool IsMoving() const { return left_ > 0; }
    float BlendDuration() const { return duration_; }  // of the latest way

    engine::Vec3 cameraForward() const { return mainCamera->GetObject().Rotation() * engine::Vec3(0, 0, 1); }
    engine::Vec3 WorldToScreenPoint(engine::Vec3 world) const { return mainCamera->ToScreen(world); }
    Ray ScreenPointToRay(engine::Vec2 pixel) const;

    void Update() override;

private:
    /// Where a camera looks from: around a point, from an angle and a distance.
    struct View {
        engine::Vec3 center{0};
        float horizontal = 0, vertical = 0, distance = 1, fov = 33.1f;

        engine::Vec3 Position() const;
    };
    View Present() const;
    void Place(const View& view);
    void HandleInput();
    void SetFov(float fov);

    Settings used_;
    View view_, from_;
    float left_ = 0, duration_ = 0;
    engine::Ref<InputHandler> inputHandler_;
    std::optional<int> touch_;
    engine::Vec2 last_{0}, inertia_{0};
    float pinchDistance_ = 0, pinchFov_ = 0;
};

/// Stands where the car's camera is in a pose that bears its object's name, and says where it looks.
class CameraSettings : public engine::Component {
    FIELDS(CameraSettings, engine::Component, lookAt, fov, changeAnglesAtStart, useHorizontalAngleRange,
           horizontalAngleRange)
    engine::Vec3 lookAt{0, 0.6f, 0};  // in the world
    float fov = 33.1f;
    bool changeAnglesAtStart = true;
    bool useHorizontalAngleRange = false;
    QzMath::FloatRange horizontalAngleRange;

    CarCamera::Settings LoadSettings() const;
};
