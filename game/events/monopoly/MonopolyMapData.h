#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "game/persistence/economy/Reward.h"

/// The gift of a place, as the list beside the board shows it.
struct MapGridUnlockReward {
    int gridId = 0;
    std::string gridName, gridDescription;
    engine::Ref<engine::Sprite> picture;
    std::vector<Reward> unlockRewards;
};

/// The boards, "config/MonopolyMapData.json". Ids count from 1; one that is out of range means the nearest.
struct MonopolyMapData : engine::Asset {
    struct RepeatedRewardInfo {
        FIELDS(RepeatedRewardInfo, engine::Record, minCoins, maxCoins)
        int minCoins = 0, maxCoins = 0;
    };
    struct MapGridData {
        FIELDS(MapGridData, engine::Record, gridId, maxLevel, gridName, gridDescription, picture, repeatedRewardList,
               unlockRewards)
        int gridId = 0;                         // along the way
        int maxLevel = 0;                       // a note of the designers
        std::string gridName, gridDescription;  // keys of the language tables
        engine::Ref<engine::Sprite> picture;
        RepeatedRewardInfo repeatedRewardList;  // for every visit but the first
        std::vector<Reward> unlockRewards;      // once
    };
    struct MapData {
        FIELDS(MapData, engine::Record, mapId, mapName, description, mapGridList)
        int mapId = 0;
        std::string mapName, description;
        std::vector<MapGridData> mapGridList;

        size_t IndexOf(int gridId) const { return size_t(std::max(std::min(gridId, int(mapGridList.size())), 1) - 1); }
        const MapGridData& Grid(int gridId) const { return mapGridList.at(IndexOf(gridId)); }
    };
    FIELDS(MonopolyMapData, engine::Record, mapDataList)
    std::vector<MapData> mapDataList;

    const MapData& Map(int mapId) const;
    std::vector<MapGridUnlockReward> GetMapUnlockRewardList(int mapId) const;
    std::vector<Reward> GetMapGridUnlockReward(int mapId, int gridId) const {
        return Map(mapId).Grid(gridId).unlockRewards;
    }
    /// Another amount each time.
    Reward GetMapGridRepeatReward(int mapId, int gridId) const;
};
