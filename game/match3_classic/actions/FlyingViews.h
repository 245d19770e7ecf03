#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// A powerup that flies with a trail behind it.
class FlyingPowerupBehaviour {
public:
    FlyingPowerupBehaviour(Match3Game& game, engine::Ref<FlyingPiece> body) : game(game), body(std::move(body)) {}

    void SetPosition(engine::Vec2 position) const;  // none that is no number
    void SetScale(engine::Vec2 scale) const { body->transform.localScale = scale; }
    void SetDirection(engine::Vec2 direction) const { body->direction = direction; }
    /// Its body is gone at once, and its trail fades; the board does not wait for that.
    void RemoveFromGameAfter(float duration) const;

protected:
    Match3Game& game;
    engine::Ref<FlyingPiece> body, load;
};

/// Half a rocket.
class RocketPieceBehaviour : public FlyingPowerupBehaviour {
public:
    using FlyingPowerupBehaviour::FlyingPowerupBehaviour;
};

inline ChipType RocketAlong(IntVector2 direction) {
    return direction.x ? ChipType::HorizontalRocket : ChipType::VerticalRocket;
}

/// A missile, and the powerup that may hang below it.
class SeekingMissileBehaviour : public FlyingPowerupBehaviour {
public:
    SeekingMissileBehaviour(Match3Game& game, engine::Vec2 place, ChipType carried);
};

}  // namespace QzMatch3
