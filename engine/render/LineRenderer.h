#pragma once
#include "engine/render/Drawable.h"

namespace engine {

/// A line through given points, in the space of its object.
class LineRenderer : public Drawable {
    FIELDS(LineRenderer, Drawable, points, width, endWidth, endColor, closed, sprite)
public:
    std::vector<Vec3> points;
    float width = 0.1f;
    float endWidth = -1;  ///< below 0: like the start
    Color endColor;       ///< multiplied in towards the end
    bool closed = false;
    Ref<Sprite> sprite;

    void Draw(DrawList& list) override;
};

}  // namespace engine
