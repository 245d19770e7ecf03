#pragma once
#include "engine/ui/Graphic.h"
#include "game/garage/cars/CarsDB.h"

/// A car's six ratings as a shape: a full one reaches half the shorter side. From the top, clockwise: acceleration,
/// steering, stability, looks, weight, top speed.
class RadarChart : public engine::MeshGraphic {
    FIELDS(RadarChart, engine::MeshGraphic, innerColor, wcolor, ww)
public:
    engine::Color innerColor{1, 1, 1, 0.5f}, wcolor{1, 0, 0, 1};
    float ww = 8;  // width of the edge

    /// Grows from the middle to the ratings, which differ a little each time.
    void UpdateChart(const CarEvaluation& evaluation);

protected:
    void Build(engine::Mesh& mesh) override;

private:
    std::array<float, 6> rss_{};
};
