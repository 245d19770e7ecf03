#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

struct CollectGoalParams {
    GoalBase* goal = nullptr;                                        // gets it on arrival
    MonsterElements::MonsterElementPieces* monsterToFeed = nullptr;  // or this one
    engine::Ref<Chip> chip;
    engine::Ref<FlyingPiece> moveTransform;  // flies where no chip does
    Slot* chipSlot = nullptr;                // where it comes from
    Slots otherAffectedSlots;
    bool isExplosion = false, isMagicHat = false;
    IntVector2 explosionCentre;
    const SlotDestroyParams* destroyParams = nullptr;  // during the call
    float delay = 0;
    bool skipScale = false, smallScale = false;
    int collectMoreMovesCount = 0;
    bool isCollectMoreMovesChip() const { return collectMoreMovesCount > 0; }
};

/// A piece that a goal wants swells, is pushed aside and flies to the goal's counter; the goal has it on arrival.
class CollectGoalAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, useParticlesForChip, sortingLayer, sortingLayerFly, timeToLockSlot,
               travelDuration, travelSpeed, travelCurve, scaleUpScale, useSmallEndScale, smallEndScale, smallScale,
               scaleUpDuration, scaleUpCurve, distanceWithSwap, distanceWithBomb, distanceWithMagicHat, bombCurve,
               bombDuration, orthoDistance, orthoCurve, useScaleCurve)
        bool useParticlesForChip = false;
        SpriteSortingSettings sortingLayer, sortingLayerFly;
        float timeToLockSlot = 0.2f;
        float travelDuration = 1, travelSpeed = 0;  // the speed counts when there is one
        float scaleUpScale = 1, scaleUpDuration = 1;
        bool useSmallEndScale = false;
        float smallEndScale = 0, smallScale = 0;
        float distanceWithSwap = 0, distanceWithBomb = 0, distanceWithMagicHat = 0, bombDuration = 0;
        float orthoDistance = 0;     // the height of its arc
        bool useScaleCurve = false;  // nothing changes its size in flight
        engine::Curve travelCurve, scaleUpCurve, bombCurve, orthoCurve;
    };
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
    CollectGoalParams collectParams;
    std::optional<SlotDestroyParams> cause;  // what kind of hit has set it free
    SlotComponentLock chipLock;              // nothing else takes it while it flies
    float lockedTime = 0;
};

/// A coin that a chip has carried flies to the counter.
class CollectCoinAction : public BoardAction {
public:
    CollectCoinAction(Slot& slot, float delay);

private:
    Routine Play() override;
    void OnUpdate(float deltaTime) override;
    Slot& slot;
    float delay;
    float lockedTime = 0;
};

/// Points for what is destroyed: the number appears, and counts.
class CollectPointsAction : public BoardAction {
public:
    struct Settings {
        struct ItemColorSettings {
            FIELDS(ItemColorSettings, engine::Record, itemColor, color)
            ItemColor itemColor{};
            engine::Color color;
        };
        FIELDS(Settings, engine::Record, enabled, enableForPowerupCreate, enableForPowerupBlow, enableForGoals,
               blockerCount, count, powerupCount, fadeFrom, fadeTo, scaleFrom, scaleTo, scaleToEnd, scaleToBlocker,
               maxMatches, scaleCurve, appearDuration, travelOffset, travelDuration, travelFadeCurve, finalAlpha,
               itemColors)
        bool enabled = false, enableForPowerupCreate = false, enableForPowerupBlow = false, enableForGoals = false;
        int blockerCount = 30, count = 60, powerupCount = 100;
        // It appears, the larger the longer the cascade.
        float appearDuration = 0, fadeFrom = 0, fadeTo = 0;
        float scaleFrom = 0, scaleTo = 0, scaleToEnd = 0, scaleToBlocker = 0;
        int maxMatches = 0;
        engine::Curve scaleCurve;
        // And drifts away.
        engine::Vec2 travelOffset{0};
        float travelDuration = 0, finalAlpha = 0;
        engine::Curve travelFadeCurve;
        std::vector<ItemColorSettings> itemColors;

        engine::Color GetColor(ItemColor itemColor) const;
    };
    struct InitArguments {
        int count = 0;
        int matchesCount = 0;  // its step in the cascade
        engine::Vec2 localPosition{0};
        bool isBlocker = false;
        ItemColor itemColor = ItemColor::Unknown;

        /// Later matches of a move count more, up to six times.
        void SetCount(int desiredCount, int numMatches) {
            matchesCount = std::clamp(numMatches - 1, 0, 5);
            count = desiredCount * (matchesCount + 1);
        }
    };
    CollectPointsAction(Match3Game& game, InitArguments arguments) : game(game), initArguments(arguments) {}

    static void OnIslandDestroy(Match3Game& game, const DestroyMatchingIslandAction::InitArguments& arguments);
    static void OnChipDestroy(Chip& chip, SlotDestroyParams& params);
    static void OnSlotDestroy(Slot& slot, SlotDestroyParams& params);
    static void OnBlockerDestroy(Slot& slot, SlotDestroyParams& params);

private:
    Routine Play() override;
    Match3Game& game;
    InitArguments initArguments;
};

}  // namespace QzMatch3
