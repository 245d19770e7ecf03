#include "game/ui_graphics/SpriteBorder.h"

using namespace engine;

SpriteBorder::SpriteBorder(const Sprite& sprite) {
    const Vec2 size = glm::max(sprite.size, Vec2(0.01f)), near = Vec2(sprite.border),
               far(sprite.border.z, sprite.border.w);
    const Rect uvs = GetUVs(sprite);
    outer = Corners(uvs.Min(), uvs.Max());
    inner = Corners(uvs.Min() + uvs.size * near / size, uvs.Max() - uvs.size * far / size);
    thickness = {near.y, far.x, far.y, near.x};
    const Vec2 middle = size - near - far;
    length = {middle.x, middle.y, middle.x, middle.y};
}
