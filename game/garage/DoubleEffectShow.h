#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// The play button looks as hard as the next level is, and glows while rewards are doubled or the player keeps winning.
class DoubleEffectShow : public engine::Component {
    FIELDS(DoubleEffectShow, engine::Component, effectNormal, effectHard, effectNightmare, playBtnNormal, playBtnHard,
           playBtnNightmare)
    engine::Ref<engine::Object> effectNormal, effectHard, effectNightmare;
    engine::Ref<engine::Object> playBtnNormal, playBtnHard, playBtnNightmare;

    void Init();
    void OnEnable() override { Init(); }
    void Update() override;

private:
    bool glows_ = false;
};
