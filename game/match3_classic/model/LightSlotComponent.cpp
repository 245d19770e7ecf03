/*
 * Works out how brightly a slot is lit. Timed flashes sit in intensityChanges and lasting lights
 * in permanentLights; OnUpdate moves the flashes on, adds up both and stores the total in
 * intensity_ as a share of maxIntensity. Adding or removing a light ends with OnUpdate(0), so the
 * new value is there at once without time passing.
 */
#include "game/match3_classic/model/LightSlotComponent.h"

#include "game/match3_classic/model/Match3Settings.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Watch;

namespace {
SettingsPart<LightSlotComponent::Settings> lightSlotSettings{&Match3Settings::lightSlotSettings};

// Changes a copy and returns it, so calls can be chained from the shared settings without altering
// them.
template <class Change> IntensityChange With(IntensityChange copy, Change change) {
    change(copy);
    return copy;
}
}  // namespace

IntensityChange IntensityChange::IntensityRange(float min, float max) const {
    return With(*this, [&](IntensityChange& copy) { copy.intensityRange = {min, max}; });
}
IntensityChange IntensityChange::Duration(float seconds) const {
    return With(*this, [&](IntensityChange& copy) { copy.duration = seconds; });
}
IntensityChange IntensityChange::Delay(float seconds) const {
    return With(*this, [&](IntensityChange& copy) { copy.delay = seconds; });
}
IntensityChange IntensityChange::EaseCurve(float x1, float y1, float x2, float y2) const {
    return With(*this, [&](IntensityChange& copy) { copy.easeCurve = {{x1, y1}, {x2, y2}}; });
}
float IntensityChange::Intensity(float t) const {
    return glm::mix(intensityRange.min, intensityRange.max, glm::clamp(easeCurve.Eval(t), 0.f, 1.f));
}

// With a delay of 0.2 and a duration of 0.5, a timeActive of 0.45 is halfway along the curve.
float LightSlotComponent::IntensityChangeProcessor::currentIntensity() const {
    if (timeActive < change.delay) return 0;
    return change.Intensity(change.duration > 0 ? std::min((timeActive - change.delay) / change.duration, 1.f) : 0);
}

const LightSlotComponent::Settings& LightSlotComponent::settings() { return *lightSlotSettings; }

void LightSlotComponent::AddIntensityChange(const IntensityChange& change) {
    // Takes over a flash that has ended before the list is made longer.
    const auto free = std::ranges::find(intensityChanges, false, &IntensityChangeProcessor::isActive);
    (free == intensityChanges.end() ? intensityChanges.emplace_back() : *free).Activate(change);
    OnUpdate(0);
}

void LightSlotComponent::AddLight(float intensity) { AddLightWithDuration(intensity, settings().fadeOut.duration); }

// The given intensity is where the flash starts; its end, delay and curve come from fadeOut.
void LightSlotComponent::AddLightWithDuration(float intensity, float duration) {
    const IntensityChange& flash = settings().fadeOut;
    AddIntensityChange(flash.IntensityRange(intensity, flash.intensityRange.max).Duration(duration));
}

void LightSlotComponent::AddLight(const Ref<PermanentLight>& light) {
    const auto isIt = [&](const Watch& one) { return one.Keep().Identity() == light.Identity(); };
    if (light && std::ranges::none_of(permanentLights, isIt)) permanentLights.emplace_back(*light);
    OnUpdate(0);
}

void LightSlotComponent::RemoveLight(const Ref<PermanentLight>& light) {
    std::erase_if(permanentLights, [&](const Watch& one) { return one.Keep().Identity() == light.Identity(); });
    OnUpdate(0);
}

void LightSlotComponent::OnUpdate(float deltaTime) {
    float sum = 0;
    for (IntensityChangeProcessor& processor : intensityChanges) {
        if (!processor.isActive) continue;
        processor.timeActive += deltaTime;
        // The update that reaches delay plus duration ends the flash without adding it, so a flash
        // with no duration gives no light.
        processor.isActive = processor.timeActive < processor.change.delay + processor.change.duration;
        if (processor.isActive) sum += processor.currentIntensity();
    }
    // Has to come before the sum, which uses the result of Keep without testing it.
    if (!permanentLights.empty()) std::erase_if(permanentLights, [](const Watch& one) { return one.IsOver(); });
    for (const Watch& light : permanentLights)
        sum += static_cast<const PermanentLight&>(*light.Keep()).GetCurrentIntensity(*this);
    // With a maxIntensity of 2, a sum of 0.5 gives 0.25 and a sum of 3 gives 1.
    intensity_ = sum > 0 && maxIntensity() > 0 ? std::min(sum / maxIntensity(), 1.f) : 0;
}

}  // namespace QzMatch3
