#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// A powerup that flies with a trail behind it.
class FlyingPowerupBehaviour {
public:
    void SetPosition(engine::Vec2 position) const;  // none that is no number
    void SetScale(engine::Vec2 scale) const { body->transform.localScale = scale; }
    void SetDirection(engine::Vec2 direction) const { body->direction = direction; }
    /// It fades with its trail; the board does not wait for that.
    void RemoveFromGameAfter(float duration) const;

protected:
    FlyingPowerupBehaviour(Match3Game& game, ChipType kind, engine::Vec2 place)
        : game(game), body(game.show.Fly(kind, place)) {}

    Match3Game& game;
    engine::Ref<FlyingPiece> body, load;
};

/// Half a rocket.
class RocketPieceBehaviour : public FlyingPowerupBehaviour {
public:
    RocketPieceBehaviour(Match3Game& game, engine::Vec2 place, IntVector2 direction);
};

/// A missile, and the powerup that may hang below it.
class SeekingMissileBehaviour : public FlyingPowerupBehaviour {
public:
    SeekingMissileBehaviour(Match3Game& game, engine::Vec2 place, ChipType carried);
};

}  // namespace QzMatch3
