#pragma once
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

/// Shows a part of what a move will do while the finger is still down. Nothing falls into the slots that it covers, and
/// everything is as before when it goes.
class ChipAffectorBase {
public:
    virtual ~ChipAffectorBase();
    virtual void Update(float deltaTime) = 0;
    virtual void OnAfterDestroy() {}

protected:
    explicit ChipAffectorBase(Match3Game& game) : game(game) {}
    void AddBolt(engine::Vec2 start, engine::Vec2 end);
    /// Bolts shoot out from their start; each has its turn.
    void GrowBolt(size_t bolt, float part) {
        bolts_[bolt].view->end = glm::mix(bolts_[bolt].view->start, bolts_[bolt].end, glm::clamp(part, 0.f, 1.f));
    }
    size_t BoltCount() const { return bolts_.size(); }
    /// A ripple that runs outward from a place.
    void Shake(Slot& slot, engine::Vec2 from, float strength = 1);

    Match3Game& game;
    Lock lock{Flag::isSlotGravitySuspended | Flag::isChipGeneratorSuspended};
    float time = 0;

private:
    struct Bolt {
        engine::Ref<LightingBolt> view;
        engine::Vec2 end;
    };
    std::vector<Bolt> bolts_;
    Slots shaken_;
};

/// The area that a powerup will hit.
class AreaChipAffector : public ChipAffectorBase {
public:
    void Update(float deltaTime) override;

protected:
    AreaChipAffector(Match3Game& game, const Slot& origin, const Slots& area, bool hasBolts = true);
    Slots slots;
    const engine::Vec2 origin;
};

/// Of a bomb, a missile or two bombs.
class BombChipAffector : public AreaChipAffector {
public:
    BombChipAffector(Match3Game& game, const Slot& origin, const Slots& area) : AreaChipAffector(game, origin, area) {}
};
/// Of a rocket.
class LineChipAffector : public AreaChipAffector {
public:
    LineChipAffector(Match3Game& game, const Slot& origin, ChipType rocket)
        : AreaChipAffector(game, origin, game.GetAreaOfEffect(rocket, origin.position)) {}
};
/// Of rockets in several rows and columns.
class PowerCrossChipAffector : public AreaChipAffector {
public:
    PowerCrossChipAffector(Match3Game& game, const Slot& origin, int radius);
};

/// Two chips change places, and those that will match with them swell and shiver.
class MatchChipAffector : public ChipAffectorBase {
public:
    MatchChipAffector(Match3Game& game, Slot& originSlot, Slot& cameFrom, bool isOtherMoving, Slots matchingSlots,
                      bool isCreatingPowerup);
    ~MatchChipAffector() override;
    void Update(float deltaTime) override;

private:
    void Place(float part);
    Slot &originSlot_, &cameFrom_;
    const engine::Ref<Chip> chip_, other_;  // on their way; the second only when it belongs to no match
    Slots matchingSlots_;                   // as they will be
    const bool isCreatingPowerup_;
};

/// Two powerups draw together.
class CombineChipAffectors : public ChipAffectorBase {
public:
    CombineChipAffectors(Match3Game& game, Slot& slot, Slot& mixSlot);
    ~CombineChipAffectors() override;
    void Update(float deltaTime) override;

private:
    Slot &slot_, &mixSlot_;
};

/// Every chip that a disco ball will take, one after the other.
class DiscoChipAffector : public ChipAffectorBase {
public:
    DiscoChipAffector(Match3Game& game, Slot& origin, Slot& other, const Slots& slots);
    void Update(float deltaTime) override;

private:
    Slots slots_;
    const engine::Vec2 origin_;
    CombineChipAffectors pull_;
};

}  // namespace QzMatch3
