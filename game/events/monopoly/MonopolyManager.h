#pragma once
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// The boards, "config/MonopolyMapData.json".
struct MonopolyMapData : engine::Asset {
    struct RepeatedRewardInfo {
        FIELDS(RepeatedRewardInfo, engine::Record, minCoins, maxCoins)
        int minCoins = 0, maxCoins = 0;
    };
    struct MapGridData {
        FIELDS(MapGridData, engine::Record, gridId, gridName, gridDescription, picture, repeatedReward, unlockRewards)
        int gridId = 0;                         // from 1, along the way
        std::string gridName, gridDescription;  // keys of the language tables
        std::string picture;
        RepeatedRewardInfo repeatedReward;  // for every visit but the first
        std::vector<int> unlockRewards;     // reward ids, once
    };
    struct MapData {
        FIELDS(MapData, engine::Record, mapId, mapGridList)
        int mapId = 1;
        std::vector<MapGridData> mapGridList;
    };
    FIELDS(MonopolyMapData, engine::Record, mapDataList)
    std::vector<MapData> mapDataList;
};

/// A tour through the town: won levels are throws of the die, each new place opens a gift, and later visits pay coins.
class MonopolyManager : public BehaviourSingleton<MonopolyManager> {
public:
    static constexpr int mostEyes = 5;

    const MonopolyMapData::MapData& map();
    const MonopolyMapData::MapGridData& Place(int gridId) { return map().mapGridList.at(gridId - 1); }
    int PlaceAt(int step) { return step % int(map().mapGridList.size()) + 1; }

    /// The tour is open for three days of each week, from the first finished car on.
    void CheckUnlock();
    bool IsUnlock();

    int TotalStep();
    int SpinCount();
    void AddSpinCount(int count);
    /// Uses one throw and answers the eyes; 0 when there is none left.
    int Roll();
    /// Moves on and arrives. A place that was known pays coins, which are answered; a new one opens its gift.
    std::vector<Reward> Arrive(int eyes);

    int GetCurrentMapGridLevel(int gridId);  // how often it was visited
    bool IsUnlockReward(int gridId) { return GetCurrentMapGridLevel(gridId) > 0; }
    bool IsClaimReward(int gridId);
    void ClaimReward(int gridId);

    void Awake() override;

private:
    MonopolyModel& Model();
    MonopolyModel::MonopolyMapModel& Visits();
    void OnGameSuccess(Match3GameSuccessEvent&);
};
