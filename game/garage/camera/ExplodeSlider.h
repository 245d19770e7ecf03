#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Slider.h"

class CarModel;

/// Pulls the car apart and lets it spring back together.
class ExplodeSlider : public engine::Component {
    FIELDS(ExplodeSlider, engine::Component, slider, unexplodeButton, ButtonCallback_OnUnexplode)

    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Object> unexplodeButton;

    /// Shown when there is something to take apart.
    void Init(const engine::Ref<CarModel>& car);
    bool isExploded() const { return slider->value > 0; }
    void StopSlider() { animation_ = {}; }
    /// Brings the car together; for who must wait for that.
    engine::Routine Unexplode();
    void ButtonCallback_OnUnexplode() { animation_ = Unexplode(); }

    void Update() override;

private:
    void Set(float value);
    engine::Routine Spring(float change);

    engine::Ref<CarModel> car_;
    engine::Routine animation_;
    bool isHeld_ = false;
    float shown_ = 0, valueOnDragStart_ = 0;
};
