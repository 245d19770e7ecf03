#pragma once
#include "engine/render/Camera.h"
#include "game/events/common/SceneSingle.h"
#include "game/events/season_battle/combat/PoolManager.h"

/// Lets numbers jump up where a car is hit.
class DamageUICtrl : public SceneSingle<DamageUICtrl> {
    FIELDS(DamageUICtrl, engine::Component, damageTextPoolManager, canvasRectTransform, mainCam)
public:
    engine::Ref<DesertCar::PoolManager> damageTextPoolManager;
    engine::Ref<engine::Object> canvasRectTransform;  // in which the numbers stand
    engine::Ref<engine::Camera> mainCam;              // that sees the cars

    void ShowDamageText(const engine::Object& trans, int damage);
};

/// One of these numbers.
class DamageEffect : public engine::Component {
    FIELDS(DamageEffect, engine::Component)
public:
    /// It rises, settles and goes back to its pool.
    void Show();
};
