#pragma once
#include "engine/core/Fields.h"

/// Beside a button: after a tap it rests for a while, so that nothing is done twice.
class ButtonUtilities : public engine::Component {
    FIELDS(ButtonUtilities, engine::Component, disableDuration)
    float disableDuration = 2;
    void Awake() override;
    void PreventMultiTap();
};
