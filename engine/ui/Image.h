#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

ENUM(ImageMode, int, Auto, Simple, Sliced, Tiled, Filled, Cover)

/// A sprite on a canvas. Mode Auto stretches it, keeping the borders of those that have any; Cover keeps its shape and
/// lets it stand over the edges, for backgrounds.
class Image : public Graphic {
    FIELDS(Image, Graphic, sprite, mode, keepAspect, fillAmount, fillDirection, fillReversed, fillStart, borderScale,
           SetNativeSize)
public:
    Ref<Sprite> sprite;  // none: a plain rectangle
    ImageMode mode = ImageMode::Auto;
    bool keepAspect = false;  // as large as fits, in the middle
    float fillAmount = 1;     // what is shown of a Filled one, 0 to 1
    FillDirection fillDirection = FillDirection::Horizontal;
    bool fillReversed = false;  // from the right, from the top, counter-clockwise
    float fillStart = 90;       // radial: the angle where it begins
    float borderScale = 1;      // of the sprite's borders

    void SetNativeSize();
    void Draw(DrawList& list, const DrawStyle& style) override;
    Vec2 ContentSize() override { return sprite ? sprite->size : Vec2(0); }

private:
    Rect Area() const;

    struct Look {
        const void* sprite = nullptr;
        Vec2 size{0};
        Vec4 numbers{0};
        int kind = 0;
        bool operator==(const Look&) const = default;
    } built_;
    Mesh mesh_;
};

}  // namespace engine
