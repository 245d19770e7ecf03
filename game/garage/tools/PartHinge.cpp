/*
 * Opens and closes a part of the car, either by turning it about a hinge or by shaking it while it
 * is open. AddTarget stores the closed pose of each piece, and the turns of these pieces are
 * computed from that pose. ChangeRotation flips isOpen, plays the effects and starts the motion;
 * isOn is set while a motion must not be interrupted, and further calls are then ignored. Become
 * and OnDisable cut a motion short and leave the pieces in a definite pose.
 */
#include "game/garage/tools/PartHinge.h"

#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/Through.h"
#include "game/garage/tools/CarVariantInteractionButton.h"
#include "game/shared/device/Vibration.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(PartHinge)

using namespace engine;

static void Sound(const Ref<Clip>& clip) {
    if (const auto sounds = QzSoundSystem::instance(); sounds && clip) sounds->PlayClipAtPoint(clip);
}

void PartHinge::AddTarget(const Ref<Object>& target) {
    // The present pose is taken as the closed one, so add a target while the part is closed.
    if (!target || std::ranges::count(listTargets, target)) return;
    listTargets.push_back(target);
    closed_.push_back(PoseOf(target));
}

PartHinge::Pose PartHinge::PoseOf(const Ref<Object>& object) const {
    // The hinge is this object's position in the space of the target's parent, so the target needs
    // a parent.
    return {object, object->LocalPosition(), object->LocalRotation(), object->Parent()->ToLocal(Position())};
}

Vec3 PartHinge::handlePosition() const { return handleTransform_ ? handleTransform_->Position() : Position(); }

void PartHinge::CarExhaustSwitch(bool open) { QzUtil::SetActive(showWenOn, open); }

void PartHinge::Become(bool open) {
    if (isOpen == open) return;
    // Ends a running motion and clears isOn; otherwise ChangeRotation would return without doing
    // anything.
    OnDisable();
    ChangeRotation();
}

void PartHinge::ChangeRotation() {
    if (isOn) return;
    isOpen = !isOpen;
    Sound(isOpen ? onClip : offClip);
    if (isOpen && onClip) Vibration::Vibrate(VibrationType::Medium);
    CarExhaustSwitch(isOpen);
    for (const ConditionallyOn& each : conditionalOnList)
        QzUtil::SetActive(each.transforms, isOpen && std::ranges::all_of(each.turnOnWhenOwned, [](const auto& part) {
                                               return part->partInfo.isOwned();
                                           }));

    if (movementType == MovementType::Rotate) {
        if (IsActive())
            Start(isOpen ? AnimateRotateOpen() : AnimateRotateClose());
        else
            EndRotation();  // nobody sees it move
    } else if (movementType == MovementType::Shake) {
        if (!isOpen)
            AnimateShakeClose();
        else if (IsActive())
            Start(AnimateShakeOpen());
    }
    Changed();
}

void PartHinge::Changed() const {
    if (btn) btn->RefreshPartHingeState();
}

/// From where it is while closed: no error adds up, also when a piece hops at a change of its look meanwhile.
void PartHinge::Turn(const Pose& pose, Vec3 axis, float degrees) const {
    if (!pose.object) return;
    const Ref<CarModel> car = GetInParents<CarModel>();
    // The axis is given in the space of the car, then taken to the world and into the space of the
    // piece's parent, where the local pose is set.
    const Vec3 inWorld = car ? car->GetObject().Rotation() * axis : axis;
    const Quat turn =
        glm::angleAxis(glm::radians(degrees), Direction(glm::inverse(pose.object->Parent()->Rotation()) * inWorld));
    // Swings the offset from the hinge: with the hinge at zero, a piece at (1,0,0) turned by 90
    // degrees about z comes to (0,1,0).
    pose.object->SetLocalPosition(pose.hinge + turn * (pose.position - pose.hinge));
    pose.object->SetLocalRotation(turn * pose.rotation);
}

void PartHinge::Turn(Vec3 axis, float degrees) const {
    for (const Pose& pose : closed_) Turn(pose, axis, degrees);
}

void PartHinge::EndRotation() {
    const float angle = rotateSettings.outAngle;
    isOn = false;
    // Sets the exact final angle, also when the motion was cut short or never ran.
    Turn(rotateSettings.axis, isOpen ? angle : 0);
    // The handle turns from where it is now, not from a stored pose: forward on opening, back on
    // closing. So this must run once for each change of isOpen, or the handle drifts.
    if (handleTransform_) Turn(PoseOf(handleTransform_), rotateSettings.axis, isOpen ? angle : -angle);
}

Routine PartHinge::Rotate(float from, float to) {
    isOn = true;
    // The time follows from the angle: 60 degrees at a speed of 120 give 0.5.
    co_await Through(std::abs(to - from) / rotationSpeed,
                     [&](float part) { Turn(rotateSettings.axis, glm::mix(from, to, part)); });
    EndRotation();
    Changed();
    if (isOpen || !btn || !offAnimationFinishClip) co_return;
    Sound(offAnimationFinishClip);
    Vibration::Vibrate(VibrationType::Medium);
}

/// Swings from side to side as long as it is open, at first with another strength than later.
Routine PartHinge::AnimateShakeOpen() {
    const ShakeSettings& shake = shakeSettings;
    isOn = true;
    float target = shake.startAngleAmplitude, angle = 0;
    for (float time = 0; isOpen; co_await NextFrame()) {
        time += Time::Delta();
        // A start duration of zero goes straight to 1, without a division.
        const float begun = time < shake.durationToStart ? time / shake.durationToStart : 1;
        if (begun == 1 && isOn) {
            isOn = false;  // from here on it can be closed
            Changed();
        }
        const float frequency = glm::mix(shake.startFrequency, shake.frequency, begun),
                    amplitude = glm::mix(shake.startAngleAmplitude, shake.angleAmplitude, begun);
        // Moves until the target is reached or passed, and the next frame only turns the target
        // round. With a target of 2, a frequency of 1 and frames of 0.02 the angle grows by about
        // 0.57, so it turns after four frames at 2.29. A target of zero takes the other branch
        // until the amplitude is no longer zero.
        if (target != 0 && (target > 0 ? angle < target : angle > target)) {
            angle += target * std::max(frequency, 0.0f) * Time::Delta() * 45 / glm::pi<float>();
            Turn(shake.axis, angle);
        } else {
            target = target > 0 ? -amplitude : amplitude;
        }
    }
}

void PartHinge::AnimateShakeClose() {
    // Leaves isOpen alone, so that OnEnable can start the shaking again after OnDisable came
    // through here.
    isOn = false;
    StopRoutines();
    Turn(shakeSettings.axis, 0);
}

/// An engine that ran when another screen came still runs.
void PartHinge::OnEnable() {
    if (movementType == MovementType::Shake && isOpen) Start(AnimateShakeOpen());
}

/// Its motion ends with it.
void PartHinge::OnDisable() {
    // Stops the routine first, so it cannot move the pieces after they are put in place. A turn
    // that was under way jumps to its end.
    StopRoutines();
    if (movementType == MovementType::Shake)
        AnimateShakeClose();
    else if (isOn)
        EndRotation();
}
