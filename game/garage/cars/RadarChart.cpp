#include "game/garage/cars/RadarChart.h"

#include "engine/core/Random.h"
#include "engine/core/Tween.h"

REGISTER(RadarChart)

using namespace engine;

void RadarChart::UpdateChart(const CarEvaluation& car) {
    std::array<float, 6> targets{car.acceleration, car.swerve, car.stability, car.appearance, car.weight, car.topSpeed};
    for (float& target : targets) target = std::clamp(target + float(Random::Effects().Range(-10, 11)), 0.f, 100.f);
    Tween::KillAll(this);
    Tween::Value(0, 1,
                 [this, targets](float part) {
                     for (size_t i = 0; i < targets.size(); ++i) rss_[i] = glm::mix(50.f, targets[i], part);
                     SetDirty();
                 })
        .Over(0.5f)
        .Ease(Ease::OutBack)
        .With(this);
}

void RadarChart::Build(Mesh& mesh) {
    const Vec2 centre = LocalRect().Center();
    const float scale = std::min(Size().x, Size().y) / 200;
    const auto corner = [&](size_t axis, float shorter, Color color) {
        const float angle = glm::two_pi<float>() * float(axis % rss_.size()) / float(rss_.size());
        const float radius = std::max(rss_[axis % rss_.size()] * scale - shorter, 0.f);
        return Vertex{.position = Vec3(centre + radius * Vec2(std::sin(angle), std::cos(angle)), 0),
                      .color = Pack(color)};
    };
    for (size_t i = 0; i < rss_.size(); ++i) {
        mesh.Triangle(mesh.Add({.position = Vec3(centre, 0), .color = Pack(innerColor)}),
                      mesh.Add(corner(i, 0, innerColor)), mesh.Add(corner(i + 1, 0, innerColor)));
        mesh.Quad(corner(i, ww, wcolor), corner(i, 0, wcolor), corner(i + 1, 0, wcolor), corner(i + 1, ww, wcolor));
    }
}
