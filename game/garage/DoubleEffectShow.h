#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// The play button looks as hard as the next level is, and glows while rewards are doubled or the player keeps winning.
class DoubleEffectShow : public engine::Component {
    FIELDS(DoubleEffectShow, engine::Component, playBtns, effects)
    std::vector<engine::Ref<engine::Object>> playBtns, effects;  // for a normal, a hard and a nightmare level

    void OnEnable() override;
};
