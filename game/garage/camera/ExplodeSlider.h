#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Slider.h"
#include "game/garage/model/SubpartSettings.h"

class CarScene;
class CarWorkbench;

/// Pulls the car apart and lets it spring back together.
class ExplodeSlider : public engine::Component {
    FIELDS(ExplodeSlider, engine::Component, slider, unexplodeButton, ButtonCallbacks_OnUnexplode)
    using ExplosionSettings = CarExplosionSettings;

    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Object> unexplodeButton;

    static const ExplosionSettings& settings();
    void Init(const engine::Ref<CarWorkbench>& onScreen);
    engine::Ref<CarScene> scene() const;
    float value() const { return slider->value; }
    bool isExploded() const { return value() > 0; }
    /// The car is together at once.
    void Reset();
    void StopSlider() { sliderAnim = {}; }
    /// Brings the car together; for who must wait for that.
    engine::Routine Unexplode();

    void SliderCallback_OnDragStart();
    void SliderCallback_OnDragEnd() { sliderAnim = Spring(value() - sliderValueOnDragStart); }
    void SliderCallback_OnValueChanged(float);
    void ButtonCallbacks_OnUnexplode() { sliderAnim = Unexplode(); }

    void Update() override { sliderAnim.Step(); }

private:
    engine::Routine Spring(float change);

    engine::Ref<CarWorkbench> screen;
    engine::Routine sliderAnim;
    float sliderValueOnDragStart = 0;
};
