#pragma once
#include "game/garage/camera/CarCamera.h"

/// The first look at a car that comes without a story: the view begins somewhere else and flies in.
class IntroSequence : public engine::Component {
    FIELDS(IntroSequence, engine::Component, duration, settings)
public:
    float duration = 1;            // before the view moves
    CarCamera::Settings settings;  // where it begins

    void Play();
};
