#pragma once
#include "game/match3_classic/actions/Effects.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace QzMatch3 {

/// A powerup that the player has bought strikes: its tool is seen, and does its work when it hits. Nobody can move
/// before.
class PlayerPowerupAction : public BoardAction {
public:
    /// It would do something there now. The dice need no slot.
    static bool CanStrike(const Match3Game& game, PowerupType type, const Slot* targetSlot);
    static engine::Ref<PlayerPowerupAction> Create(Match3Game& game, PowerupType type, Slot* targetSlot);

protected:
    struct Tool {
        PowerupType type;
        SFXType sound;  // as it appears
        engine::Vec2 place, way{0};
    };
    PlayerPowerupAction(Match3Game& game, Slot* targetSlot, Tool tool)
        : game(game), targetSlot(targetSlot), tool_(tool) {}
    virtual void ActivatePowerup() = 0;
    virtual bool isTargetBusy() const { return false; }
    /// Everything in the line of the target, from its end on.
    void Sweep(IntVector2 from, int rows, int columns);

    Match3Game& game;
    Slot* const targetSlot;

private:
    Routine Play() override;
    const Tool tool_;
};

/// One hit on one slot.
class HammerHitAction : public PlayerPowerupAction {
public:
    HammerHitAction(Match3Game& game, Slot& target);
    void ActivatePowerup() override;

private:
    bool isTargetBusy() const override { return targetSlot->isDestroySuspended(); }  // a cascade came between
};

/// A saw through a row.
class SerratedAction : public PlayerPowerupAction {
public:
    SerratedAction(Match3Game& game, Slot& target);
    void ActivatePowerup() override { Sweep({0, targetSlot->position.y}, 1, 0); }
};

/// Shoots up through a column.
class SpringAction : public PlayerPowerupAction {
public:
    SpringAction(Match3Game& game, Slot& target);
    void ActivatePowerup() override { Sweep({targetSlot->position.x, 0}, 0, 1); }
};

/// New colours for the whole board.
class DiceAction : public PlayerPowerupAction {
public:
    explicit DiceAction(Match3Game& game);
    void ActivatePowerup() override;
};

}  // namespace QzMatch3
