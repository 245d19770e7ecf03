#include "game/match3_classic/views/SquareCloth.h"

namespace QzMatch3 {

using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float step = 0.01f;  // seconds; the same swing at any frame rate
constexpr float stiffness = 900, damping = 18;
constexpr float trail = 0.006f;  // how far it trails behind at a speed of one slot a second
constexpr float kick = 0.2f;     // the part of a sudden stop or start that it feels
constexpr float maxLag = 0.11f;
constexpr float jump = 1.2f;    // nothing moves that far in a frame: it was put there
constexpr float pause = 0.11f;  // nobody has seen how it got there
constexpr int rows = 4;
}  // namespace

void SquareCloth::Follow(Vec2 place, float deltaTime) {
    if (!std::exchange(isHung_, true) || glm::distance(place, foot_) > jump || deltaTime > pause) {
        foot_ = place;
        speed_ = lag_ = swing_ = {0, 0};
    }
    if (deltaTime <= 0) return;
    const Vec2 speed = (place - foot_) / deltaTime;
    foot_ = place;
    if (speed == speed_ && isStill() && glm::length(swing_) < 0.01f) return;
    swing_ -= (speed - speed_) * kick;
    speed_ = speed;
    for (rest_ += deltaTime; rest_ >= step; rest_ -= step) {
        swing_ += ((speed_ * -trail - lag_) * stiffness - swing_ * damping) * step;
        lag_ += swing_ * step;
    }
    if (const float length = glm::length(lag_); length > maxLag) {
        lag_ *= maxLag / length;
        swing_ = {0, 0};
    }
}

void SquareCloth::Bend(engine::Mesh& mesh, const engine::Sprite& sprite, Vec2 scale, float angle) const {
    const engine::Rect own = sprite.Bounds();
    const float wide = 1 - lag_.y * 0.6f;  // what is stretched gets thinner
    const Vec2 along(std::cos(glm::radians(angle)), std::sin(glm::radians(angle)));
    const auto corner = [&](float x, int row) {
        const float height = float(row) / rows;
        Vec2 at = (own.position + own.size * Vec2(x, height)) * scale * BoardBrush::artScale;
        at.x *= wide;
        at = {at.x * along.x - at.y * along.y, at.x * along.y + at.y * along.x};
        at += Vec2(lag_.x * height * height, lag_.y * height);
        return engine::Vertex{.position = Vec3(foot_ + at, 0),
                              .uv = glm::mix(sprite.uvMin, sprite.uvMax, Vec2(x, height))};
    };
    for (int row = 0; row < rows; ++row)
        mesh.Quad(corner(0, row), corner(1, row), corner(1, row + 1), corner(0, row + 1));
}

}  // namespace QzMatch3
