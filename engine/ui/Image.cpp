/*
 * Draws a sprite over an area worked out from the object's rectangle. Plain ones go straight to
 * the draw list; sliced, tiled and filled ones need a mesh, which is kept until something that
 * shapes it changes.
 */
#include "engine/ui/Image.h"

namespace engine {

REGISTER(Image)

void Image::SetNativeSize() {
    if (sprite) GetObject().SetSize(sprite->size);
}

Rect Image::Area() const {
    const Rect rect = LocalRect();
    const bool covers = mode == ImageMode::Cover;
    if (!(keepAspect || covers) || !sprite || rect.size.x <= 0 || rect.size.y <= 0) return rect;
    // A sprite of 200 by 100 in a square of 100 gives parts 0.5 and 1: Cover takes 1 and stands
    // over at the sides, keepAspect takes 0.5 and becomes 100 by 50. The lower bound avoids
    // dividing by zero.
    const Vec2 parts = rect.size / glm::max(sprite->size, Vec2(0.01f));
    const Vec2 size = sprite->size * (covers ? std::max(parts.x, parts.y) : std::min(parts.x, parts.y));
    return {rect.Center() - size / 2.f, size};
}

void Image::Draw(DrawList& list, const DrawStyle& given) {
    // Static, so that its address, which Look compares, stays the same between frames.
    static const Sprite plain;
    const Sprite& shown = sprite ? *sprite : plain;
    const Rect area = Area();
    const bool sliced = mode == ImageMode::Sliced || (mode == ImageMode::Auto && shown.Sliced());
    DrawStyle style = given;
    style.tint = given.tint * color;
    if (!sliced && mode != ImageMode::Tiled && mode != ImageMode::Filled)
        return list.Add(shown, area, GetObject().World(), style);

    // Whatever shapes the mesh must be in here, or a change of it would leave the old mesh on
    // screen. Tint and transform are applied at drawing and can stay out.
    const Look look{
        &shown, area.size,
        mode == ImageMode::Filled ? Vec4(fillAmount, fillStart, area.position) : Vec4(borderScale, 0, area.position),
        int(mode) * 100 + int(fillDirection) * 2 + fillReversed};
    if (!(look == built_)) {
        built_ = look;
        mesh_.Clear();
        if (sliced)
            AddSliced(mesh_, shown, area, {}, true, borderScale);
        else if (mode == ImageMode::Tiled)
            AddTiled(mesh_, shown, area);
        else
            AddFilled(mesh_, shown, area, {fillDirection, fillAmount, fillReversed, fillStart});
    }
    style.texture = shown.texture.get();
    list.Add(mesh_, GetObject().World(), style);
}

}  // namespace engine
