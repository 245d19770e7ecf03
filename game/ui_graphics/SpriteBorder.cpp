#include "game/ui_graphics/SpriteBorder.h"

using namespace engine;

SpriteBorder::SpriteBorder(const Sprite& sprite) {
    const Vec2 size = glm::max(sprite.size, Vec2(0.01f)), near = Vec2(sprite.border),
               far(sprite.border.z, sprite.border.w);
    const auto corners = [&](Vec2 low, Vec2 high) {
        low = glm::mix(sprite.uvMin, sprite.uvMax, low);
        high = glm::mix(sprite.uvMin, sprite.uvMax, high);
        return std::array{low, Vec2(high.x, low.y), high, Vec2(low.x, high.y)};
    };
    outer = corners(Vec2(0), Vec2(1));
    inner = corners(near / size, 1.f - far / size);
    thickness = {near.y, far.x, far.y, near.x};
    const Vec2 middle = size - near - far;
    length = {middle.x, middle.y, middle.x, middle.y};
}
