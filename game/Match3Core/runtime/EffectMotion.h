#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace Match3Core {

/// Moves its object, for effects: units a second, and their change each second.
class Glide : public engine::Component {
    FIELDS(Glide, engine::Component, speed, acceleration)
public:
    engine::Vec2 speed{0, 0}, acceleration{0, 0};
    void OnEnable() override;
    void Update() override;

private:
    engine::Vec2 now_{0, 0};
    engine::Vec3 start_{0, 0, 0};
    bool started_ = false;
};

/// Swings its object like a tool: out, down onto its target after `time` seconds, and away.
class Stroke : public engine::Component {
    FIELDS(Stroke, engine::Component, time)
public:
    float time = 0.78f;
    void OnEnable() override;
    void Update() override;

private:
    float since_ = 0;
};

}  // namespace Match3Core
