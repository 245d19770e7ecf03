#pragma once
#include "engine/animation/Timeline.h"

class CarScene;

/// A scene within the car's scene that plays when it is shown, with cameras of its own. The car may ride along.
class StoryVideoSequence : public engine::Component {
    FIELDS(StoryVideoSequence, engine::Component, sequence, hideCarWhilePlaying, hideMainCameraWhilePlaying, overlapTime, transformThatCarWillFollow)
public:
    engine::Ref<engine::Timeline> sequence;
    bool hideCarWhilePlaying = false, hideMainCameraWhilePlaying = true;
    float overlapTime = 0;  // the story goes on so long before the end
    engine::Ref<engine::Object> transformThatCarWillFollow;

    /// The scene stays until it is hidden.
    engine::Routine Show(engine::Ref<CarScene> carScene);

    void OnDisable() override;

private:
    engine::Ref<CarScene> carScene_;
};
