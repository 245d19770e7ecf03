#pragma once
#include "engine/core/Fields.h"
#include "engine/core/RecycledList.h"
#include "game/shared/math/QzMath.h"

namespace QzMatch3 {

class Slot;

/// A light that goes from one intensity to another: `IntensityChange().IntensityRange(2, 0).Duration(0.5f)`.
struct IntensityChange {
    FIELDS(IntensityChange, engine::Record, delay, intensityRange, easeCurve, duration)
    float delay = 0;
    QzMath::FloatRange intensityRange;
    QzMath::CssCubicBezier easeCurve;
    float duration = 0;

    IntensityChange IntensityRange(float min, float max) const;
    IntensityChange Duration(float seconds) const;
    IntensityChange Delay(float seconds) const;
    IntensityChange EaseCurve(float x1, float y1, float x2, float y2) const;
    float Intensity(float t) const;
};

/// The light on the floor of a slot: the sum of its flashes and of the lights that stay until they are taken away.
class LightSlotComponent {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, maxIntensity, fadeOut, lightFadeoutSpeed)
        float maxIntensity = 2;       // together they are full light then
        IntensityChange fadeOut;      // what a flash is like
        float lightFadeoutSpeed = 2;  // files may hold it; no effect
    };
    /// Lights any number of slots, until it is removed from each or nobody but those holds it any more.
    class PermanentLight : public engine::Managed {
    public:
        float currentIntensity = 0;
        virtual float GetCurrentIntensity(const LightSlotComponent& component) const { return currentIntensity; }
    };

    explicit LightSlotComponent(Slot& slot) : slot(slot) {}
    Slot& slot;

    static const Settings& settings();
    static float maxIntensity() { return settings().maxIntensity; }

    void AddIntensityChange(const IntensityChange& change);
    void AddLight(float intensity);
    void AddLightWithDuration(float intensity, float duration);
    void AddLight(const engine::Ref<PermanentLight>& light);
    void RemoveLight(const engine::Ref<PermanentLight>& light);
    void OnUpdate(float deltaTime);

    float intensity() const { return intensity_; }  // 0 to 1, for the view

private:
    struct IntensityChangeProcessor {
        IntensityChange change;
        bool isActive = false;
        float timeActive = 0;

        void Activate(const IntensityChange& with) { *this = {with, true, 0}; }
        float currentIntensity() const;
    };
    engine::RecycledList<IntensityChangeProcessor> intensityChanges;
    engine::RecycledList<engine::Watch> permanentLights;
    float intensity_ = 0;
};

}  // namespace QzMatch3
