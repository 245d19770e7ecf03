#pragma once
#include "game/match3_classic/actions/Effects.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace QzMatch3 {

/// A powerup that the player has bought strikes: its tool is seen, and does its work when it hits. Nobody can move
/// before.
class PlayerPowerupAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, timeOfHit, timeAfter)
        float timeOfHit = 0.7f, timeAfter = 0.5f;
    };
    /// The dice need no slot.
    static engine::Ref<PlayerPowerupAction> Create(Match3Game& game, PowerupType type, Slot* targetSlot);

protected:
    PlayerPowerupAction(Match3Game& game, PowerupType type, Slot* targetSlot, IntVector2 toolPosition);
    virtual void ActivatePowerup() = 0;
    /// Everything in the line of the target, from its end on.
    void Sweep(IntVector2 from, int rows, int columns);

    Match3Game& game;
    Slot* const targetSlot;

private:
    Routine Play() override;
    const PowerupType type_;
    const IntVector2 toolPosition_;
};

/// One hit on one slot.
class HammerHitAction : public PlayerPowerupAction {
public:
    HammerHitAction(Match3Game& game, Slot& target)
        : PlayerPowerupAction(game, PowerupType::Hammer, &target, target.position) {}
    void ActivatePowerup() override;
};

/// A saw through a row.
class SerratedAction : public PlayerPowerupAction {
public:
    SerratedAction(Match3Game& game, Slot& target)
        : PlayerPowerupAction(game, PowerupType::Serrated, &target, {-1, target.position.y}) {}
    void ActivatePowerup() override { Sweep({0, targetSlot->position.y}, 1, 0); }
};

/// Shoots up through a column.
class SpringAction : public PlayerPowerupAction {
public:
    SpringAction(Match3Game& game, Slot& target)
        : PlayerPowerupAction(game, PowerupType::Spring, &target, {target.position.x, -1}) {}
    void ActivatePowerup() override { Sweep({targetSlot->position.x, 0}, 0, 1); }
};

/// New colours for the whole board.
class DiceAction : public PlayerPowerupAction {
public:
    explicit DiceAction(Match3Game& game)
        : PlayerPowerupAction(game, PowerupType::Dice, nullptr, {game.board->size.x / 2, game.board->size.y / 2}) {}
    void ActivatePowerup() override { game.RecolorBoard(); }
};

}  // namespace QzMatch3
