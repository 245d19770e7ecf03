#pragma once
#include "engine/render/Drawable.h"

namespace engine {

/// Puts the distance out of focus. A scene says what is far away by drawing it before this; what is drawn after it
/// stays sharp.
class DepthOfField : public Drawable {
    FIELDS(DepthOfField, Drawable, focalLength, strength)
public:
    float focalLength = 0;  ///< the longer, the more blurred; 0 is sharp throughout
    float strength = 0.4f;  ///< pixels of a 1080 high picture for each unit of that

    void Draw(DrawList& list) override;
};

}  // namespace engine
