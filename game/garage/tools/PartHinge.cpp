#include "game/garage/tools/PartHinge.h"

#include "engine/core/Time.h"
#include "game/garage/model/CarModelPart.h"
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
    if (!std::ranges::count(listTargets, target)) listTargets.push_back(target);
}

Vec3 PartHinge::handlePosition() const { return handleTransform ? handleTransform->Position() : Position(); }

void PartHinge::CarExhaustSwitch(bool open) { QzUtil::SetActive(showWhenOn, open); }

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

    if (movementType == HingeMovement::Rotate) {
        const float degrees = isOpen ? rotateSettings.outAngle : -rotateSettings.outAngle;
        Remember();
        if (IsActive())
            Start(Rotate(degrees));
        else
            Turn(rotateSettings.axis, degrees);  // nobody sees it move
    } else if (movementType == HingeMovement::Shake) {
        if (!isOpen)
            Turn(shakeSettings.axis, 0);
        else if (IsActive())
            Start(Shake());
    }
    Changed();
}

void PartHinge::Changed() const {
    if (btn) btn->RefreshPartHingeState();
}

void PartHinge::Remember() {
    start_.clear();
    for (const auto& target : listTargets)
        if (target) start_.push_back({target, target->Position(), target->Rotation()});
    if (handleTransform) start_.push_back({handleTransform, handleTransform->Position(), handleTransform->Rotation()});
}

/// From where everything was when the motion began, so that no error adds up.
void PartHinge::Turn(Vec3 axis, float degrees) const {
    const Quat turn = glm::angleAxis(glm::radians(degrees), glm::normalize(axis));
    for (const Pose& pose : start_) {
        if (!pose.object) continue;
        pose.object->SetPosition(Position() + turn * (pose.position - Position()));
        pose.object->SetRotation(turn * pose.rotation);
    }
}

Routine PartHinge::Rotate(float degrees) {
    isOn = true;
    const float duration = std::abs(degrees) / rotationSpeed;
    for (float time = 0; time < duration; co_await NextFrame()) {
        time += Time::Delta();
        Turn(rotateSettings.axis, degrees * std::min(time / duration, 1.0f));
    }
    isOn = false;
    Changed();
    if (isOpen || !btn || !offAnimationFinishClip) co_return;
    Sound(offAnimationFinishClip);
    Vibration::Vibrate(VibrationType::Medium);
}

/// Swings from side to side as long as it is open, at first with another strength than later.
Routine PartHinge::Shake() {
    const ShakeSettings& shake = shakeSettings;
    Remember();
    isOn = true;
    float target = shake.startAngleAmplitude, angle = 0;
    for (float time = 0; isOpen; co_await NextFrame()) {
        time += Time::Delta();
        const float begun = time < shake.durationToStart ? time / shake.durationToStart : 1;
        if (begun == 1 && isOn) {
            isOn = false;  // from here on it can be closed
            Changed();
        }
        const float frequency = glm::mix(shake.startFrequency, shake.frequency, begun),
                    amplitude = glm::mix(shake.startAngleAmplitude, shake.angleAmplitude, begun);
        if (target != 0 && (target > 0 ? angle < target : angle > target)) {
            angle += target * std::max(frequency, 0.0f) * Time::Delta() * 45 / glm::pi<float>();
            Turn(shake.axis, angle);
        } else {
            target = target > 0 ? -amplitude : amplitude;
        }
    }
}

void PartHinge::OnDisable() {
    if (!isOn) return;
    isOn = false;  // the motion ended with it
    if (movementType == HingeMovement::Rotate)
        Turn(rotateSettings.axis, isOpen ? rotateSettings.outAngle : -rotateSettings.outAngle);
}
