#pragma once
#include "engine/render/Drawable.h"

namespace engine {

ENUM(SpriteMode, int, Simple, Sliced, Tiled)

/// A picture in the world.
class SpriteRenderer : public Drawable {
    FIELDS(SpriteRenderer, Drawable, sprite, mode, size, flipX, flipY)
public:
    Ref<Sprite> sprite;
    SpriteMode mode = SpriteMode::Simple;
    Vec2 size{0};  ///< in units; 0 is the sprite's own
    bool flipX = false, flipY = false;

    Rect LocalBounds() const;  ///< before the object's own scale
    Rect Bounds() const;       ///< the rectangle around it in the world
    void Draw(DrawList& list) override;
};

}  // namespace engine
