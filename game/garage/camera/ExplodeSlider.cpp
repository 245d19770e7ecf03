/*
 * Connects a slider to the explode animation of the scene's car. Touching the track stops a
 * running animation and notes the value; letting go starts Spring, which moves on to a group's
 * boundary. Spring and Unexplode share one routine slot that Update steps, so starting one
 * replaces the other.
 */
#include "game/garage/camera/ExplodeSlider.h"

#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/Through.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/shared/QzUtil.h"

using namespace engine;

/// The slider itself, which also tells when it is taken and let go.
class ExplodeTrack : public Slider {
    FIELDS(ExplodeTrack, Slider)
public:
    // The start value is noted before the base class handles the touch, so whatever that does to
    // the value counts as part of the change.
    void OnTouchDown(const Touch& touch) override {
        GetInParents<ExplodeSlider>()->SliderCallback_OnDragStart();
        Slider::OnTouchDown(touch);
    }
    void OnTouchUp(const Touch& touch) override { OnDragEnd(touch); }
    void OnDragBegin(const Touch&) override { GetInParents<ExplodeSlider>()->StopSlider(); }
    void OnDragEnd(const Touch&) override { GetInParents<ExplodeSlider>()->SliderCallback_OnDragEnd(); }
};

REGISTER(ExplodeSlider)
REGISTER(ExplodeTrack)

const CarExplosionSettings& ExplodeSlider::settings() { return CarsDB::instance()->explosionSettings; }
Ref<CarScene> ExplodeSlider::scene() const { return screen ? screen->scene() : nullptr; }

void ExplodeSlider::Init(const Ref<CarWorkbench>& onScreen) {
    // The callback is added only if no screen was set before; a later call with another screen
    // just replaces it.
    if (!std::exchange(screen, onScreen)) slider->onChange.Add(this, &ExplodeSlider::SliderCallback_OnValueChanged);
    // Brings the present car to the slider's value, which may have been set for another one.
    SliderCallback_OnValueChanged(value());
    QzUtil::SetActive(slider, scene() && scene()->carModel->explodeAnimation.hasParts());
    QzUtil::SetActive(unexplodeButton, isExploded());
}

void ExplodeSlider::Reset() {
    // The animation has to go first, or its next step would move the slider away from 0 again.
    StopSlider();
    slider->Set(0);
    QzUtil::Hide(unexplodeButton);
}

void ExplodeSlider::SliderCallback_OnDragStart() {
    StopSlider();
    sliderValueOnDragStart = value();
}

void ExplodeSlider::SliderCallback_OnValueChanged(float) {
    if (scene()) scene()->carModel->explodeAnimation.SetTimeTo(value());
}

// Only the sign of the change matters, and zero counts as upwards.
Routine ExplodeSlider::Spring(float change) {
    if (!scene()) co_return;
    const float from = value(), to = scene()->carModel->explodeAnimation.ClosestFullTime(from, change);
    // The distance is also the duration, so a short way takes less time.
    co_await Through(std::abs(to - from), [&](float part) {
        slider->Set(glm::mix(from, to, std::clamp(settings().sliderCurve.At(part), 0.0f, 1.0f)));
    });
    QzUtil::SetActive(unexplodeButton, isExploded());
}

Routine ExplodeSlider::Unexplode() {
    QzUtil::Hide(unexplodeButton);
    const float from = value();
    co_await Through(settings().durationToReturn, [&](float part) {
        // Scales the starting value down: from 0.8, a curve value of 0.25 gives 0.6. The clamp
        // keeps a curve that overshoots from leaving the range between 0 and the start.
        slider->Set(from * (1 - std::clamp(settings().unexplodeTimeCurve.At(part), 0.0f, 1.0f)));
    });
}
