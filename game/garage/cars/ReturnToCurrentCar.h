#pragma once
#include "engine/ui/Button.h"

/// Leads from a finished car to the one that needs work, or to the last when all are finished.
class ReturnToCurrentCar : public engine::Component {
    FIELDS(ReturnToCurrentCar, engine::Component, button, child)
public:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Object> child;  // seen while another car is on show
    int curIndex = 0;

    void Init();
    void BackToCurrentCar();

    void Awake() override { button->onClick.Add(this, &ReturnToCurrentCar::BackToCurrentCar); }
    void OnEnable() override { Init(); }
};
