#include "game/match3_classic/views/SquareCloth.h"

namespace QzMatch3 {

using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float step = 0.01f;  // seconds; the same swing at any frame rate
constexpr float stiffness = 900, damping = 20;
constexpr float maxLag = 0.11f;
constexpr float jump = 1.2f;  // nothing moves that far in a frame: it was put there
constexpr int rows = 4;
}  // namespace

void SquareCloth::Follow(Vec2 place, float deltaTime) {
    if (!isHung_ || glm::distance(place, foot_) > jump) {
        top_ = place;
        velocity_ = {0, 0};
        isHung_ = true;
    }
    foot_ = place;
    if (isStill() && glm::length(velocity_) < 0.01f) return;
    for (rest_ += deltaTime; rest_ >= step; rest_ -= step) {
        velocity_ += ((foot_ - top_) * stiffness - velocity_ * damping) * step;
        top_ += velocity_ * step;
    }
    if (const float lag = glm::length(Lag()); lag > maxLag) top_ = foot_ + Lag() * (maxLag / lag);
}

void SquareCloth::Bend(engine::Mesh& mesh, const engine::Sprite& sprite, Vec2 scale, float angle) const {
    const engine::Rect own = sprite.Bounds();
    const Vec2 lag = Lag();
    const float wide = 1 - lag.y * 0.6f;  // what is stretched gets thinner
    const Vec2 along(std::cos(glm::radians(angle)), std::sin(glm::radians(angle)));
    const auto corner = [&](float x, int row) {
        const float height = float(row) / rows;
        Vec2 at = (own.position + own.size * Vec2(x, height)) * scale * BoardBrush::artScale;
        at.x *= wide;
        at = {at.x * along.x - at.y * along.y, at.x * along.y + at.y * along.x};
        at += Vec2(lag.x * height * height, lag.y * height);
        return engine::Vertex{.position = Vec3(foot_ + at, 0), .uv = glm::mix(sprite.uvMin, sprite.uvMax, Vec2(x, height))};
    };
    for (int row = 0; row < rows; ++row) mesh.Quad(corner(0, row), corner(1, row), corner(1, row + 1), corner(0, row + 1));
}

}  // namespace QzMatch3
