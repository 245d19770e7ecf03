#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// Base of all that is seen and can be tinted: sprites, images, texts, groups. Tween::Color and Tween::Fade work on it.
class Visual : public Component {
    FIELDS(Visual, Component, color)
public:
    Color color;
};

}  // namespace engine
