#pragma once
#include "engine/ui/Graphic.h"
#include "game/garage/cars/CarsDB.h"

/// A car's six ratings as a shape in its own colour: a full one reaches half the shorter side. From the top, clockwise:
/// acceleration, steering, stability, looks, weight, top speed.
class RadarChart : public engine::MeshGraphic {
    FIELDS(RadarChart, engine::MeshGraphic, activeSprite, ww, wcolor)
public:
    engine::Ref<engine::Sprite> activeSprite;  // lies over its whole rectangle
    float ww = 30;                             // width of the edge
    engine::Color wcolor{1, 0, 0, 1};
    std::array<float, 6> rss{};

    /// Grows from the middle to the ratings, which differ a little each time.
    void UpdateChart(const CarEvaluation& carEvaluation);
    void UpdateValues() { SetDirty(); }
    static int RandomValue();

    void Draw(engine::DrawList& list, const engine::DrawStyle& style) override;
    void Build(engine::Mesh& mesh) override;

    // --- the game itself calls none of these ---
    float Rs() const { return _rs; }
    void SetRs(float rating) { _rs = std::clamp(rating, 0.f, 100.f); }

private:
    float _rs = 0;
    engine::Color innerColor_;
};
