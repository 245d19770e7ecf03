#pragma once
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/stages/UnlockLevels.h"

namespace engine {
class Sprite;
}

/// Somebody on the leaderboard.
struct RankUnit {
    FIELDS(RankUnit, engine::Record, Name, Score, IsPlayer)
    std::string Name;
    int Score = 0;
    bool IsPlayer = false;
};

/// The present week: everybody in it, and how far their days were counted.
struct RankPlayerData {
    FIELDS(RankPlayerData, engine::Record, LastStartTicks, LastCheckTicks, RankUnitList)
    int64_t LastStartTicks = 0;  // its Monday
    int64_t LastCheckTicks = 0;
    std::vector<RankUnit> RankUnitList;
};

/// A weekly leaderboard against computer players, who score a little every day. The first three places are paid. No
/// player has come so far yet that it opens.
class LeaderboardManager : public FrameworkModule {
    FIELDS(LeaderboardManager, engine::Component)
public:
    static constexpr int UnlockLevel = UnlockLevels::never, paidPlaces = 3;
    /// At every login.
    void LeaderboardInit();
    bool IsUnlock() const;
    /// Opens it for developers, in this run.
    void Open() { isOpen = true; }

    /// The best first.
    const std::vector<RankUnit>& GetAllDatas();
    int GetPlayerRank();  // from 0
    /// The place that a row says. Below the computer players it can only be guessed, from the score.
    int GetShownRank(int index);
    int GetRankRewardId(int rank) const;  // of a place from 1; -1 for none
    bool TryGetRewardIcon(int rank, engine::Ref<engine::Sprite>& icon) const;
    /// Pays what the last week brought, and shows it.
    void SettleReward();

    int Priority() const override { return ModulePriority::Leaderboard; }
    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    int GetRewardId() const;  // that waits; -1 for none

private:
    static RankModel& Model();
    void OnGetScore(UserScoreEventArgs& e);
    /// The days after the last that was counted, up to this midnight.
    void UpdateRankData(int64_t until);
    void UpdateData(int dayOfWeek);
    /// A new week, whose first scores are those of that weekday.
    void Init(int referDay);
    void InitData(int referDay);
    void Settle();
    std::string GetRandomName();
    int DailyScore(int dayOfWeek) const;
    RankPlayerData& Data();
    void SaveData();

    std::optional<RankPlayerData> rankPlayerData;
    bool isOpen = false, isLoaded_ = false;
};
