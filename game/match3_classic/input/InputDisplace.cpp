// Chips near the finger lean towards it, or are pushed along as it moves; springs draw everything back that something
// has pushed, be it a finger or a blast. Only what is seen.
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/PlayerInputSettings.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
void Release(Slot& slot) {
    slot.offsetPosition = slot.prevOffsetPosition = {0, 0};
    slot.offsetScale = {1, 1};
    slot.positionIntegrator.ResetAcceleration();
}
Vec2 Direction(Vec2 way) { return glm::length(way) > 1e-5f ? glm::normalize(way) : Vec2(0); }
Vec2 MainAxis(Vec2 way) {
    if (way == Vec2(0)) return way;
    return std::abs(way.x) > std::abs(way.y) ? Vec2(way.x < 0 ? -1 : 1, 0) : Vec2(0, way.y < 0 ? -1 : 1);
}
float Part(const engine::Curve& curve, float at) { return glm::clamp(curve.At(at), 0.f, 1.f); }
}  // namespace

void PlayerInput::UpdateDisplaceIntegration(float deltaTime) const {
    const Settings& spring = settings();
    for (Slot* slot : game_->board->sortedSlotsUpdateList) {
        slot->positionIntegrator.Update(deltaTime, spring.dampingFactor, spring.stiffness);
        slot->offsetPosition = slot->positionIntegrator.currentPosition;
    }
}

void PlayerInput::ResetDisplace() const {
    for (Slot* slot : game_->board->sortedSlotsUpdateList) Release(*slot);
}

void PlayerInput::UpdateDisplace(float deltaTime) {
    const Settings& tuning = settings();
    MouseParams& finger = mouseParamsDisplace_;
    if (finger.IsDown(*this)) {
        finger.firstHitSlot = GetSlot(finger.mouseDownPositon);
        if (finger.firstHitSlot && finger.firstHitSlot->isSlotSwapSuspended()) finger.firstHitSlot = nullptr;
    }
    if (finger.isMouseDown && (!finger.firstHitSlot || finger.IsUp(*input))) {
        ResetDisplace();
        finger.Clear();
    }
    UpdateDisplaceIntegration(deltaTime);
    if (tuning.inputLineMode) return;
    if (!finger.isMouseDown)  // a preview outlasts the finger, or its pieces would flash back for a frame
        return UpdateAffector(mouseParams_.mouseDownPositon, deltaTime);

    // The input's own lock does not make the slot a blocked one.
    const Vec2 press = finger.mouseDownPositon;
    const bool isFollowing =
        mouseParams_.firstHitSlot == finger.firstHitSlot || !finger.firstHitSlot->isSlotSwapSuspended();
    const Vec2 drag = isFollowing ? LocalMatch3Pos(finger.MousePosition(*input)) - press : Vec2(0);
    const Vec2 way = Direction(drag) * std::min(glm::length(drag), tuning.maxDistanceCurrentPos);
    if (mouseParams_.activeAffector) return UpdateAffector(press + way, deltaTime);

    const bool needsMove = tuning.useMouse1ForBouncy || tuning.switchImmediateIfPossible;
    if (needsMove && !mouseParams_.isMouseDown) return;
    const bool noDrag = std::max(std::abs(way.x), std::abs(way.y)) < sizeToSwitch * game_->slotPhysicalSize.x;
    ApplyDisplace(finger.firstHitSlot, press + way, MainAxis(way), noDrag, deltaTime);
}

void PlayerInput::ApplyDisplace(const Slot* firstHitSlot, Vec2 point, Vec2 axis, bool noDrag, float deltaTime) const {
    const Settings& tuning = settings();
    for (Slot* slot : game_->board->sortedSlotsUpdateList) {
        const Vec2 to = point - (slot->chip() ? slot->chip()->transform.localPosition : slot->localPositionOfCenter());
        const float distance = std::abs(to.x) + std::abs(to.y);
        if (slot->isSlotGravitySuspendedByComponent() || distance >= tuning.maxDistance) {
            Release(*slot);
            continue;
        }
        const float far = distance / tuning.maxDistance;
        const bool isForward = glm::dot(axis, to) > 0;
        const float lean =
            (isForward ? tuning.maxDisplaceFwd : tuning.maxDisplaceBck) * (1 - Part(tuning.displaceCurve, far));
        const float push = (isForward ? tuning.velocityDisplaceFwd : tuning.velocityDisplaceBck) *
                           (noDrag ? tuning.noDragFactor : 1) * (1 - Part(tuning.velocityDisplaceCurve, far));
        const Vec2 target = axis == Vec2(0)
                                ? Direction(to) * lean
                                : axis * glm::clamp(push, -tuning.maxOffsetVelocity, tuning.maxOffsetVelocity);
        slot->offsetPosition = slot->prevOffsetPosition =
            glm::mix(slot->prevOffsetPosition, target, glm::clamp(tuning.displacePull * deltaTime, 0.f, 1.f));
        slot->positionIntegrator.SetPosition(slot->offsetPosition);

        const bool isAcross = (axis.x != 0 && slot->position.x == firstHitSlot->position.x) ||
                              (axis.y != 0 && slot->position.y == firstHitSlot->position.y);
        slot->offsetScale = isAcross ? glm::mix(tuning.displaceScale, Vec2(1), Part(tuning.scaleCurve, far)) : Vec2(1);
        if (!std::isfinite(slot->offsetPosition.x) || !std::isfinite(slot->offsetPosition.y)) engine::Log::Error("NAN");
    }
}

}  // namespace QzMatch3
