#include "game/garage/cars/RadarChart.h"

#include "engine/core/Random.h"
#include "game/garage/model/Through.h"

REGISTER(RadarChart)

using namespace engine;

int RadarChart::RandomValue() { return Random::Effects().Range(-10, 11); }

void RadarChart::UpdateChart(const CarEvaluation& car) {
    std::array<float, 6> targets{car.acceleration, car.swerve, car.stability, car.appearance, car.weight, car.topSpeed};
    for (float& target : targets) target = std::clamp(target + float(RandomValue()), 0.f, 100.f);
    StopRoutines();
    Start(Through(0.5f, [this, targets](float part) {
        for (size_t i = 0; i < rss.size(); ++i)
            rss[i] = part < 1 ? std::nearbyint(glm::mix(50.f, targets[i], part)) : targets[i];
        UpdateValues();
    }));
}

/// Its colour is that of the inside alone, so it must not tint the edge.
void RadarChart::Draw(DrawList& list, const DrawStyle& style) {
    sprite = activeSprite;
    innerColor_ = std::exchange(color, Color());
    MeshGraphic::Draw(list, style);
    color = innerColor_;
}

void RadarChart::Build(Mesh& mesh) {
    const Vec2 centre = LocalRect().Center(), size = Size();
    const auto add = [&](Vec2 place, Color tint) {
        const Vec2 part = place / size + 0.5f;
        mesh.Add({.position = {centre + place, 0},
                  .uv = activeSprite ? glm::mix(activeSprite->uvMin, activeSprite->uvMax, part) : part,
                  .color = Pack(tint)});
    };
    const auto count = uint32_t(rss.size());
    const auto along = [&](uint32_t axis, float shorter) {
        const float angle = glm::two_pi<float>() * float(axis) / float(count);
        return (rss[axis] * std::min(size.x, size.y) / 200 - shorter) * Vec2(std::sin(angle), std::cos(angle));
    };
    add(Vec2(0), innerColor_);
    for (uint32_t i = 0; i < count; ++i) {
        add(along(i, 0), innerColor_);
        mesh.Triangle(0, i ? i : count, i + 1);
    }
    for (uint32_t i = 0; i < count; ++i) {
        add(along(i, ww), wcolor);
        add(along(i, 0), wcolor);
        const uint32_t inner = count + 1 + 2 * i, next = count + 1 + 2 * ((i + 1) % count);
        mesh.Triangle(inner, inner + 1, next + 1);
        mesh.Triangle(inner, next + 1, next);
    }
}
