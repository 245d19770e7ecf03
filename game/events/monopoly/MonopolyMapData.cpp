#include "game/events/monopoly/MonopolyMapData.h"

#include "engine/core/Random.h"

const MonopolyMapData::MapData& MonopolyMapData::Map(int mapId) const {
    return mapDataList.at(size_t(std::max(std::min(mapId, int(mapDataList.size())), 1) - 1));
}

std::vector<MapGridUnlockReward> MonopolyMapData::GetMapUnlockRewardList(int mapId) const {
    std::vector<MapGridUnlockReward> gifts;
    for (const MapGridData& grid : Map(mapId).mapGridList)
        gifts.push_back({grid.gridId, grid.gridName, grid.gridDescription, grid.picture, grid.unlockRewards});
    return gifts;
}

Reward MonopolyMapData::GetMapGridRepeatReward(int mapId, int gridId) const {
    const RepeatedRewardInfo& pays = Map(mapId).Grid(gridId).repeatedRewardList;
    return {.Amount = engine::Random::Effects().Range(pays.minCoins, pays.maxCoins), .IconPath = "Coins"};
}
