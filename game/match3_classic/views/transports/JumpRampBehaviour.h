#pragma once
#include "game/match3_classic/views/tiles/TiledSpriteRenderer.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

/// Arrows that run off the edge of a slot: where pieces jump over a gap, or leave the board.
class JumpRampBehaviour : public engine::Component {
    FIELDS(JumpRampBehaviour, engine::Component, rotator, spriteMesh, size, arrows)
public:
    engine::Ref<engine::Object> rotator;  // its pictures point to the right
    engine::Ref<TiledSpriteRenderer> spriteMesh;
    engine::Vec2 size{0.4f, 0.4f};  // of the strip
    float arrows = 2;
    float spriteOffset = 0;

    void Init(engine::Vec2 position, IntVector2 direction);
    void Update() override;
};

}  // namespace QzMatch3
