#pragma once
#include "engine/core/Routine.h"
#include "engine/render/Camera.h"

class StoryTimelineBehaviour;
class StoryVideoSequence;

/// How a car is first seen when it does not open the game: from a camera of its own, which then flies into the usual
/// view.
class IntroSequence : public engine::Component {
    FIELDS(IntroSequence, engine::Component, duration, cameraToAnimateFrom, arrival, greeting)
public:
    float duration = 0;  // before the flight
    engine::Ref<engine::Camera> cameraToAnimateFrom;
    engine::Ref<StoryVideoSequence> arrival;       // is shown meanwhile; may be missing,
    engine::Ref<StoryTimelineBehaviour> greeting;  // and so may what the owner says then
    bool bPlaying = false;

    void Play();
    void Begin() override { SetActive(bPlaying); }

private:
    engine::Routine Intro();
};
