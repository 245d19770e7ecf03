#pragma once
#include "engine/math/Math.h"

namespace QzMatch3 {

/// Where and how something of the board is seen, in the board's space. Each cause writes a channel of its own, so that
/// a fall, a jump and a wobble go together. Nobody has to look: a view reads it when it draws.
struct TransformBehaviour {
    engine::Vec2 localPosition{0};  // the place itself; offsets are added to it, scales multiplied
    engine::Vec2 slotOffsetPosition{0}, localOffsetPosition{0}, localPotentialMatchOffsetPosition{0};
    engine::Vec2 localScale{1}, slotLocalScale{1}, showMatchActionLocalScale{1}, wobbleLocalScale{1};
    engine::Vec2 moveScale{1};      // in a pipe
    float localRotationOffset = 0;  // degrees
    float alpha = 1, brightness = 1;
    bool isPartOfGoal = false;

    engine::Vec2 Place() const {
        return localPosition + slotOffsetPosition + localOffsetPosition + localPotentialMatchOffsetPosition;
    }
    engine::Vec2 totalLocalScale() const {
        return localScale * slotLocalScale * showMatchActionLocalScale * wobbleLocalScale * moveScale;
    }
};

}  // namespace QzMatch3
