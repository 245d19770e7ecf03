#pragma once
#include "engine/render/SpriteRenderer.h"

namespace QzMatch3 {

class Slot;

/// The mouth of a pipe beside a slot, where pieces leave the board or come back.
class PipeBehaviour : public engine::Component {
    FIELDS(PipeBehaviour, engine::Component, rotator, scaler, coloredSprites, offsetPositionTransform, exitTransform,
           visibleWhenEntrance, visibleWhenExit)
public:
    engine::Ref<engine::Object> rotator;  // its pictures open upward
    engine::Ref<engine::Object> scaler;
    std::vector<engine::Ref<engine::SpriteRenderer>> coloredSprites;
    engine::Ref<engine::Object> offsetPositionTransform, exitTransform;
    std::vector<engine::Ref<engine::Object>> visibleWhenEntrance, visibleWhenExit;

    /// `center` is its slot's, `direction` that in which pieces pass.
    void Init(engine::Vec2 center, engine::Vec2 direction, bool isExit);
    void Init(const Slot& slot, bool isExit);
    void SetScale(float scale) { scaler->SetLocalScale({scale, 1, 1}); }
    void SetOffsetPosition(engine::Vec3 offset);
    void SetColor(engine::Color color);
};

}  // namespace QzMatch3
