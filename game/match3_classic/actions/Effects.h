#pragma once
#include "game/match3_classic/game/Match3Game.h"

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
};
struct ExplosionSettings {
    engine::Ref<Chip> bombChip;
    IntVector2 position;
    int radius = 0;  // rings, the centre counted
    bool isHavingCarpet = false;
    bool isUsingBombAreaOfEffect = false;  // a diamond, not a square
};
struct LineRocketParams {
    engine::Ref<Chip> bombChip;
    IntVector2 position;
    ChipType rocketType = ChipType::HorizontalRocket;
    bool prelock = false, canUseScale = false, isHavingCarpet = false;
    bool isInstant = false;
    std::shared_ptr<SwapParams> swapParams;
};
struct DiscoBallParams {
    engine::Ref<Chip> originBomb, otherBomb;
    Slot* originSlot = nullptr;
    ItemColor itemColor = ItemColor::Red;
    bool replaceWithBombs = false;
    ChipType bombType = ChipType::Unknown;
    bool isHavingCarpet = false;
    bool isInstant = false;        // a preview has shown it
    Bolts bolts;  // of that preview
    float affectorDuration = 0;
    bool hasBolts() const { return !bolts.empty(); }
    bool isInstantAction = false;  // of a ball that was hit
};
struct MissileParams {
    Slot* startSlot = nullptr;
    ChipType otherChipType = ChipType::Unknown;  // the powerup that it carries
    bool doCrossExplosion = false;
    bool isHavingCarpet = false;
    bool hasOtherChip() const { return otherChipType != ChipType::Unknown; }
};

/// How the board plays out what its rules have decided: each starts an action, and nobody waits for it.
namespace Effects {
// --- a piece that has left its slot ---
void DestroyChip(Chip& chip, Slot& from, const SlotDestroyParams& params);
void LetFall(Chip& chip, Slot& from);  // a pickup that nobody collects
void CollectGoal(CollectGoalParams params);
void CollectCoin(Slot& from, float delay);

// --- powerups go off ---
void DestroyAfter(Chip& powerup, const SlotDestroyParams& params, float delay);  // later
void Explode(Match3Game& game, ExplosionSettings settings);
void FlyLineRocket(Match3Game& game, LineRocketParams params);
void DestroyColor(Match3Game& game, DiscoBallParams params);
void LaunchMissile(Match3Game& game, MissileParams params);

// --- matches and moves ---
void CreatePowerup(Match3Game& game, Slot& slot, ChipType powerup, std::vector<engine::Ref<Chip>> chips,
                   int addCoins = 0);

// --- points ---
void PointsForChip(Chip& chip, SlotDestroyParams& params);
void PointsForSlot(Slot& slot, SlotDestroyParams& params);
void PointsForBlocker(Slot& slot, SlotDestroyParams& params);
void PointsForIsland(Match3Game& game, const IslandDestroyArguments& arguments);
}  // namespace Effects

}  // namespace QzMatch3
