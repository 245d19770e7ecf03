#pragma once
#include <memory>

#include "game/match3_classic/model/ActionScore.h"
#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/Slots.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;
class Slot;

/// How many pieces of a kind there were at the start, and how many were collected.
struct ChipTypeCounter {
    ChipTypeDef chipTypeDef;
    int count = 0, countAtStart = 0;
};

/// Something that has to be reached on a board.
class GoalBase {
public:
    GoalBase(const GoalConfig& config, Match3Goals& goals) : config(config), goals(goals) {}
    virtual ~GoalBase() = default;
    const GoalConfig config;

    ChipTypeDef chipTypeDef() const { return ChipTypeDef::Create(config); }
    virtual int CountAtStart() const = 0;
    virtual int RemainingCount() const = 0;
    virtual bool IsComplete() const = 0;
    virtual bool IsPartOfGoal(const ChipTypeDef& kind) const = 0;
    /// What destroying a slot is worth for it.
    virtual int ScoreForSlot(const Slot& slot) const = 0;

protected:
    Match3Goals& goals;
};

/// So many pieces of a kind, or all that there are.
class CollectItemsGoal : public GoalBase {
public:
    using GoalBase::GoalBase;
    int CountAtStart() const override;
    int RemainingCount() const override;
    bool IsComplete() const override { return RemainingCount() < 1; }
    bool IsPartOfGoal(const ChipTypeDef& kind) const override { return chipTypeDef().IsEqual(kind); }
    int ScoreForSlot(const Slot& slot) const override;
};

/// The goals of a board, and how much each slot would help them.
class Match3Goals {
public:
    Match3Goals() = default;
    Match3Goals(const Match3Goals&) = delete;
    /// The board stands.
    void Init(const LevelDefinition& level, Match3Game& game);

    std::vector<std::unique_ptr<GoalBase>> goals;
    GoalsDefinition goalsDefinition;
    int TotalMovesCount() const { return goalsDefinition.movesCount; }

    std::unique_ptr<GoalBase> Create(const GoalConfig& goalConfig) {
        return std::make_unique<CollectItemsGoal>(goalConfig, *this);
    }

    /// Each colour has its own, and so has AnyColor.
    ChipTypeCounter& GetChipTypeCounter(const ChipTypeDef& kind);
    /// What a goal for that kind sees: for AnyColor, all colours together.
    ChipTypeCounter Total(const ChipTypeDef& kind) const;
    /// Null when nobody wants it any more. A goal for its colour comes before one for any, which counts it as well.
    GoalBase* GetActiveGoal(const ChipTypeDef& kind) const;
    std::vector<GoalBase*> GetActiveGoals() const;
    bool isAllGoalsComplete() const;
    void OnPickupGoal(GoalBase* goal);

    // --- what a hit is worth; FillSlotData looks at the board, the others answer from what it saw ---
    struct SlotData {
        Slot* slot = nullptr;
        int score = 0;        // for all goals
        int chipScore = 0;    // for those that collect chips
        int carpetScore = 0;  // 1 where carpet can still be laid
        int blockingLevel = 0;
        int fallingPickupScore = 0;  // it lies in the way of a falling pickup
        bool isAvailableToSelect = false;

        /// So many hits more than those on their way have something to destroy.
        bool IsDestroyable(int additionalLevelsDown) const;
        int TotalScore(bool hasCarpet) const { return score + (hasCarpet ? carpetScore : 0); }
    };
    void FillSlotData(Match3Game& game);
    ActionScore ActionScoreForDestroyingSlot(const Slot* slot, bool isHavingCarpet,
                                             bool includeNeighbours = false) const;
    /// The chip of `slotToSwipe` has been swapped into the slot that is destroyed.
    ActionScore ActionScoreForDestroyingSwitchingSlots(const Slot* exchangeSlot, const Slot* slotToSwipe,
                                                       bool isHavingCarpet, bool includeNeighbours = false) const;
    ActionScore FreshActionScoreForDestroyingSlot(const Slot* slot) const;  // from the board as it is now
    bool IsDestroyingSlotCompleatingAGoal(const Slot* slot, bool includeNeighbours) const;

    /// Where a missile would do most good; the answer is good until the next question.
    const Slots& BestSlotsForSeekingMissle(Match3Game& game, const Slot& originSlot);
    const Slots& BestSlotsForSeekingMissleWithChip(Match3Game& game, const Slot& originSlot, ChipType otherChipType);

private:
    const SlotData* DataOf(const Slot* slot) const;
    void MarkWayOfFallingPickup(Slot* slot, const ChipTypeDef& kind);
    struct SlotWithScore {
        Slot* slot;
        int score;
    };
    std::vector<const SlotData*> PotentialSlotsForSeekingMissle(Match3Game& game, bool isCarpetNear);
    const Slots& BestOf(const std::vector<SlotWithScore>& candidates);
    Slots PotentialSlotsForSeekingMissleJustBlockers() const;
    bool IsCarpetNear(const Slot& slot) const;

    std::vector<ChipTypeCounter> chipTypeCounters_;
    std::vector<SlotData> slotData_;
    Slots bestSlotsForSeekingMissle_;
};

}  // namespace QzMatch3
