#include "game/garage/camera/ExplodeSlider.h"

#include "engine/core/Time.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/shared/QzUtil.h"

REGISTER(ExplodeSlider)

using namespace engine;

void ExplodeSlider::Init(const Ref<CarModel>& car) {
    car_ = car;
    SetActive(car->explodeAnimation.hasParts());
    Set(slider->value);
    QzUtil::SetActive(unexplodeButton, isExploded());
}

void ExplodeSlider::Set(float value) {
    slider->Set(value);
    if (car_) car_->explodeAnimation.SetTimeTo(slider->value);
}

void ExplodeSlider::Update() {
    const Ref<Object> pressed = Touches::Pressed();
    const bool held = pressed && pressed->IsWithin(&slider->GetObject());
    if (held && !isHeld_) {
        StopSlider();
        valueOnDragStart_ = shown_;
    }
    if (std::exchange(isHeld_, held) && !held) animation_ = Spring(slider->value - valueOnDragStart_);
    animation_.Step();
    if (slider->value != shown_) Set(slider->value);
    shown_ = slider->value;
}

Routine ExplodeSlider::Spring(float change) {
    if (!car_) co_return;
    const CarExplosionSettings& settings = CarsDB::instance()->explosionSettings;
    const float from = slider->value,
                to = car_->explodeAnimation.ClosestFullTime(from, change, settings.minValueWhenSwitch),
                duration = std::abs(to - from);
    for (float time = 0; time < duration; co_await NextFrame()) {
        time += Time::Delta();
        Set(glm::mix(from, to, std::clamp(settings.sliderCurve.At(std::min(time / duration, 1.0f)), 0.0f, 1.0f)));
    }
    QzUtil::SetActive(unexplodeButton, isExploded());
}

Routine ExplodeSlider::Unexplode() {
    QzUtil::Hide(unexplodeButton);
    const CarExplosionSettings& settings = CarsDB::instance()->explosionSettings;
    const float from = slider->value;
    for (float time = 0; time < settings.durationToReturn; co_await NextFrame()) {
        time += Time::Delta();
        Set(from * (1 - std::clamp(settings.unexplodeTimeCurve.At(std::min(time / settings.durationToReturn, 1.0f)),
                                   0.0f, 1.0f)));
    }
}
