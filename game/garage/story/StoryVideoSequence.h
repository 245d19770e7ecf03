#pragma once
#include "engine/animation/Timeline.h"
#include "engine/render/Camera.h"

class CarScene;

/// A scene within the car's scene that plays when a story shows it. It may have a camera of its own, and take the car
/// along.
class StoryVideoSequence : public engine::Timeline {
    FIELDS(StoryVideoSequence, engine::Timeline, overlapTime, transformThatCarWillFollow, eye)
public:
    float overlapTime = 0;  // the story goes on so long before the end
    engine::Ref<engine::Object> transformThatCarWillFollow;
    engine::Ref<engine::Camera> eye;  // in place of the car's camera, which flies on from there afterwards

    /// What it shows stays until it is hidden.
    engine::Routine Show(engine::Ref<CarScene> carScene);

    void OnDisable() override;

private:
    engine::Ref<CarScene> carScene_;
};
