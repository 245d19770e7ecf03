/*
 * Turns a strip of arrows towards the way out of a slot and scrolls its texture a little each
 * frame.
 */
#include "game/match3_classic/views/transports/JumpRampBehaviour.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(JumpRampBehaviour)

using engine::Vec3;

void JumpRampBehaviour::Init(engine::Vec2 position, IntVector2 direction) {
    GetObject().SetLocalPosition(Vec3(position, 0));
    // The angle counts clockwise from up, but the pictures point right: a direction to the right
    // gives 90 and no turn.
    rotator->SetLocalAngles({0, 0, 90 - QzUtil::VisualRotationAngleUpAxis(Vec3(direction.ToVector2(), 0))});
    SetActive(true);
    if (!spriteMesh) return;
    spriteMesh->ClearAndInit(1);
    spriteMesh->DrawRectangle({size * -0.5f, size}, {{0, 0}, {1, arrows}});
    spriteMesh->CopyToMesh();
}

void JumpRampBehaviour::Update() {
    if (!spriteMesh) return;
    // Stays in [0, 1): 0.95 + 0.1 becomes 0.05.
    spriteOffset = glm::fract(spriteOffset + engine::Time::Delta() * Match3Settings::instance().exitScrollSpeed);
    spriteMesh->SetTextureOffset(spriteOffset);
}

}  // namespace QzMatch3
