#pragma once
#include "engine/audio/Clip.h"
#include "engine/core/Routine.h"
#include "engine/render/Sprite.h"
#include "game/garage/model/CarSubPartInfo.h"

class CarModelPart;
class CarVariantInteractionButton;

ENUM(HingeMovement, int, Rotate, Shake, None)

/// Opens and closes a door, a bonnet, a boot: it stands where they turn. What it moves is filled in by the parts.
class PartHinge : public engine::Component {
public:
    using MovementType = HingeMovement;
    struct ShakeSettings {
        FIELDS(ShakeSettings, engine::Record, startFrequency, startAngleAmplitude, durationToStart, frequency,
               angleAmplitude, axis)
        float startFrequency = 0, startAngleAmplitude = 0, durationToStart = 0, frequency = 1, angleAmplitude = 1;
        engine::Vec3 axis{0, 0, 1};
    };
    /// Shown while open, if all of these parts are owned.
    struct ConditionallyOn {
        FIELDS(ConditionallyOn, engine::Record, turnOnWhenOwned, transforms)
        std::vector<engine::Ref<CarModelPart>> turnOnWhenOwned;
        std::vector<engine::Ref<engine::Object>> transforms;
    };
    FIELDS(PartHinge, engine::Component, onSprite, offSprite, movementType, forwardDirection_, rotateSettings,
           rotationSpeed, shakeSettings, onClip, offClip, offAnimationFinishClip, handleTransform_, showWenOn,
           conditionalOnList)

    engine::Ref<engine::Sprite> onSprite, offSprite;  // of its button
    MovementType movementType = MovementType::Rotate;
    engine::Vec3 forwardDirection_{0, 0, 1};        // unless it rotates, its button is seen from this side
    CarSubPartInfo::RotateSettings rotateSettings;  // the axis is the car's
    float rotationSpeed = 120;                      // degrees a second
    ShakeSettings shakeSettings;
    engine::Ref<engine::Clip> onClip, offClip, offAnimationFinishClip;
    engine::Ref<engine::Object> handleTransform_;  // where its button sits; none: the hinge
    std::vector<engine::Ref<engine::Object>> showWenOn;
    std::vector<ConditionallyOn> conditionalOnList;

    bool isOpen = false;
    bool isOn = false;  // it moves, and cannot be used
    std::vector<engine::Ref<engine::Object>> listTargets;
    engine::Ref<CarVariantInteractionButton> btn;  // last tapped

    /// Unlike a tap, these are obeyed while it moves the other way.
    void DoOpen() { Become(true); }
    void DoClose() { Become(false); }
    void ChangeRotation();
    /// Shows what is seen while open, whatever the hinge does.
    void CarExhaustSwitch(bool open);
    void AddTarget(const engine::Ref<engine::Object>& target);
    engine::Vec3 handlePosition() const;
    engine::Vec3 ButtonDirection() const {
        return movementType == MovementType::Rotate ? rotateSettings.forwardDirection : forwardDirection_;
    }
    engine::Routine AnimateRotateOpen() { return Rotate(0, rotateSettings.outAngle); }
    engine::Routine AnimateRotateClose() { return Rotate(rotateSettings.outAngle, 0); }
    engine::Routine AnimateShakeOpen();
    void AnimateShakeClose();

    void OnEnable() override;
    void OnDisable() override;

private:
    struct Pose {  // in the space of its parent, which may be on the move
        engine::Ref<engine::Object> object;
        engine::Vec3 position;
        engine::Quat rotation;
        engine::Vec3 hinge;
    };
    void Become(bool open);
    engine::Routine Rotate(float from, float to);
    void EndRotation();
    Pose PoseOf(const engine::Ref<engine::Object>& object) const;
    void Turn(engine::Vec3 axis, float degrees) const;
    void Turn(const Pose& pose, engine::Vec3 axis, float degrees) const;
    void Changed() const;

    std::vector<Pose> closed_;  // the targets
};
