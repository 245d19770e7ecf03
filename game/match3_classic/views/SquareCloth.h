#pragma once
#include <unordered_map>

#include "game/match3_classic/views/BoardBrush.h"

namespace QzMatch3 {

/// A picture that hangs like cloth from where it stands: what is furthest from its foot stays behind when it moves,
/// swings and comes to rest.
class SquareCloth {
public:
    /// Where it is now, so many seconds after the last time.
    void Follow(engine::Vec2 place, float deltaTime);
    /// How far the upper edge is away from its place.
    engine::Vec2 Lag() const { return lag_; }
    bool isStill() const { return glm::length(lag_) < 0.004f; }
    /// The corners of the bent picture.
    void Bend(engine::Mesh& mesh, const engine::Sprite& sprite, engine::Vec2 scale, float angle) const;

private:
    engine::Vec2 foot_{0}, speed_{0};  // of where it hangs
    engine::Vec2 lag_{0}, swing_{0};   // of its upper edge, and how fast that changes
    float rest_ = 0;
    bool isHung_ = false;
};

/// The cloth of each piece that has one, as long as it is shown.
class Cloths {
public:
    SquareCloth& Of(const void* piece) {
        Hanging& hanging = all_[piece];
        hanging.isShown = true;
        return hanging.cloth;
    }
    /// After each frame: forgets those that were not shown in it.
    void Sweep() {
        for (auto one = all_.begin(); one != all_.end();)
            one = std::exchange(one->second.isShown, false) ? std::next(one) : all_.erase(one);
    }

private:
    struct Hanging {
        SquareCloth cloth;
        bool isShown = true;
    };
    std::unordered_map<const void*, Hanging> all_;
};

}  // namespace QzMatch3
