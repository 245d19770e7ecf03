#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

/// The first look at a car that comes without a story: the view begins where this object stands and flies to its usual place.
class IntroSequence : public engine::Component {
    FIELDS(IntroSequence, engine::Component, lookAt)
public:
    engine::Vec3 lookAt{0, 0.6f, 0};

    void Play();
};
