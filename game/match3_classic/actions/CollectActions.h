#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// A piece that a goal wants swells, is pushed aside and flies to the goal's counter; the goal has it on arrival.
class CollectGoalAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, useParticlesForChip, timeToLockSlot, travelDuration, travelSpeed, travelCurve,
               scaleUpScale, useSmallEndScale, smallEndScale, smallScale, scaleUpDuration, scaleUpCurve,
               distanceWithSwap, distanceWithBomb, distanceWithMagicHat, bombCurve, bombDuration, orthoDistance,
               orthoCurve)
        bool useParticlesForChip = true;
        float timeToLockSlot = 0.15f;
        float travelDuration = 0.5f, travelSpeed = 0;  // the speed counts when there is one
        engine::Curve travelCurve = engine::Ease::InQuad;
        float scaleUpScale = 1.25f;
        bool useSmallEndScale = false;
        float smallEndScale = 1, smallScale = 0.7f;
        float scaleUpDuration = 0.22f;
        engine::Curve scaleUpCurve = engine::Ease::OutBack;
        float distanceWithSwap = 0.1f, distanceWithBomb = 0.5f, distanceWithMagicHat = 0.6f;
        engine::Curve bombCurve = engine::Ease::OutQuad;
        float bombDuration = 0.22f;
        float orthoDistance = 0;
        engine::Curve orthoCurve = engine::Ease::Linear;
    };
    static Settings& settings();
    CollectGoalAction(Match3Game& game, CollectGoalParams params);

private:
    Routine Play() override;
    void OnUpdate(float deltaTime) override;
    Routine ScaleUp();
    Routine PushAway(float distance);
    Routine Travel();
    float TravelDuration(engine::Vec2 start, engine::Vec2 end) const;
    TransformBehaviour* TransformToMove() const;

    Match3Game& game;
    CollectGoalParams params;
    SlotComponentLock chipLock;  // nothing else takes it while it flies
    float lockedTime = 0;
};

/// A coin that a chip has carried flies to the counter.
class CollectCoinAction : public BoardAction {
public:
    CollectCoinAction(Slot& slot, float delay);

private:
    Routine Play() override;
    Slot& slot;
    float delay;
    Lock& slotLock;
};

/// Points for what is destroyed: the number appears, and counts.
class CollectPointsAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, enabled, enableForPowerupCreate, enableForPowerupBlow, enableForGoals,
               blockerCount, count, powerupCount, appearDuration)
        bool enabled = true, enableForPowerupCreate = false, enableForPowerupBlow = false, enableForGoals = false;
        int blockerCount = 30, count = 60, powerupCount = 100;
        float appearDuration = 0.2f;
    };
    CollectPointsAction(Match3Game& game, int count, engine::Vec2 place, ItemColor color)
        : game(game), count(count), place(place), color(color) {}

    static void OnIslandDestroy(Match3Game& game, const IslandDestroyArguments& arguments);
    static void OnChipDestroy(Chip& chip, SlotDestroyParams& params);
    static void OnSlotDestroy(Slot& slot, SlotDestroyParams& params);
    static void OnBlockerDestroy(Slot& slot, SlotDestroyParams& params);

private:
    Routine Play() override;
    Match3Game& game;
    int count;
    engine::Vec2 place;
    ItemColor color;
};

}  // namespace QzMatch3
