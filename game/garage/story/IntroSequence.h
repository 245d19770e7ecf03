#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// Beside a sequence: a car that comes without a story is first seen in it. Then the garage is the player's.
class IntroSequence : public engine::Component {
    FIELDS(IntroSequence, engine::Component)
public:
    void Play();
};
