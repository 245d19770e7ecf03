#pragma once
#include "game/framework/core/FrameworkModule.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/persistence/economy/BoosterConfig.h"

/// What a level starts with after so many wins in a row: config/StreakReward.json.
struct StreakReward : engine::Asset {
    struct StreakStage {
        FIELDS(StreakStage, engine::Record, boosters)
        std::vector<BoosterConfig> boosters;
    };
    FIELDS(StreakReward, engine::Record, unLockLevel, streakStages)
    int unLockLevel = 33;
    std::vector<StreakStage> streakStages;

    static StreakReward& Instance();
    int UnLockLevel() const;
    int MaxStreakCount() const { return int(streakStages.size()); }
};

/// Counts levels won in a row. The count outlives the run; a lost or abandoned level ends it.
class StreakManager : public FrameworkModule, public Match3Core::WinStreak {
    FIELDS(StreakManager, engine::Component)
public:
    bool isAlreadyFill = false;  // the last win found the streak complete already

    // --- what the boards ask ---
    int Count() const override { return straekCount; }
    std::vector<int> Boosters(int wins) const override;
    bool IsUnlocked() const override;  // the level that is played now counts
    void Add() override;
    void Reset() override;

    void OnInit() override;

private:
    void SetCount(int count);
    int straekCount = 0;
};
