/*
 * Puts the mouth of a pipe at a slot, turns it to the way pieces pass and shows the parts for an
 * entrance or an exit.
 */
#include "game/match3_classic/views/transports/PipeBehaviour.h"

#include "game/match3_classic/model/Slot.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(PipeBehaviour)

using engine::Vec3;

void PipeBehaviour::Init(engine::Vec2 center, engine::Vec2 direction, bool isExit) {
    // An exit opens the way pieces go, an entrance against it, towards the arriving piece. For a
    // downward direction, 180, an exit turns by 180 and an entrance by 360, so it opens upward.
    const float clockwise = QzUtil::VisualRotationAngleUpAxis(Vec3(direction, 0)) + (isExit ? 0.f : 180.f);
    rotator->SetLocalAngles({0, 0, -clockwise});
    GetObject().SetLocalPosition(Vec3(center, 0));
    QzUtil::SetActive(visibleWhenExit, isExit);
    QzUtil::SetActive(visibleWhenEntrance, !isExit);
}

void PipeBehaviour::Init(const Slot& slot, bool isExit) {
    Init(slot.localPositionOfCenter(), slot.gravity.MainDirection().ToVector2(), isExit);
}

void PipeBehaviour::SetOffsetPosition(Vec3 offset) {
    if (offsetPositionTransform) offsetPositionTransform->SetLocalPosition(offset);
}

void PipeBehaviour::SetColor(engine::Color color) {
    for (const auto& sprite : coloredSprites) sprite->color = {color.r, color.g, color.b, sprite->color.a};
}

}  // namespace QzMatch3
