/*
 * Answers the questions of the rules: when a race opens, who drives in it and what a place wins.
 * The levels of the races come from UnlockLevels, the rest from the fields of the asset. Nothing
 * about a running race is kept here; the manager stores what is drawn.
 */
#include "game/events/racing/RacingTimeGameConfig.h"

#include "engine/core/Random.h"
#include "game/events/common/EventBasics.h"
#include "game/persistence/stages/UnlockLevels.h"

using engine::Random;

std::vector<RacingTimeGameConfig::UnlockData> RacingTimeGameConfig::Unlocks() {
    std::vector<UnlockData> races;
    for (int level : UnlockLevels::Table().races) races.push_back({int(races.size()) + 1, level});
    return races;
}

// Strictly above `level`: with races at 16 and 30, 15 gives 16 but 16 gives 30. The first match is
// taken, so the list must be in rising order. After the last race the answer is noMore.
int RacingTimeGameConfig::GetNextUnlockLevel(int level) const {
    for (const UnlockData& race : unlockDataList)
        if (race.unlockLevel > level) return race.unlockLevel;
    return UnlockLevels::noMore;
}

std::optional<int> RacingTimeGameConfig::IsUnlockEvent(int level) const {
    const auto race = std::ranges::find(unlockDataList, level, &UnlockData::unlockLevel);
    return race == unlockDataList.end() ? std::nullopt : std::optional(race->id);
}

int RacingTimeGameConfig::GetUnlockInfo(int id) const {
    const auto race = std::ranges::find(unlockDataList, id, &UnlockData::id);
    return race == unlockDataList.end() ? 0 : race->unlockLevel;
}

std::vector<AiPlayerData> RacingTimeGameConfig::GeneratorAiPlayers(int level) const {
    std::vector<AiPlayerData> racers;
    for (const std::string& name : GetRandomNameArray(aiCount))
        racers.push_back({.id = int(racers.size()) + 1,
                          .name = name,
                          .avatarPath = GeneratorRandomAvatarPath(),
                          .diffcultId = GeneratorAiDifficult(level)});
    return racers;
}

int RacingTimeGameConfig::GeneratorAiDifficult(int level) const {
    // Both ends belong to the range: a strength for 1 to 20 still fits at 20 passed stages, but
    // not at 21.
    const auto fits = [&](const AiDifficultData& data) { return data.startLevel <= level && level <= data.endLevel; };
    int weights = 0;
    for (const AiDifficultData& data : aiDifficultDataList) weights += fits(data) ? data.generatorWeight : 0;
    int drawn = Random::Effects().Range(1, weights);
    for (const AiDifficultData& data : aiDifficultDataList)
        if (fits(data) && (drawn -= data.generatorWeight) < 0) return data.id;
    return 0;
}

// The pointer leads into the config's own list and is null for an unknown id, so callers have to
// check it.
const RacingTimeGameConfig::AiDifficultData* RacingTimeGameConfig::GetAiDataById(int id) const {
    const auto data = std::ranges::find(aiDifficultDataList, id, &AiDifficultData::id);
    return data == aiDifficultDataList.end() ? nullptr : &*data;
}

std::vector<int> RacingTimeGameConfig::GetRewardsIdByRank(int ranking) const {
    // Places count from 1. One without an entry in rewardConfigs makes at() throw.
    const GeneratorRewardConfig& counts = rewardConfigs.at(size_t(ranking - 1));
    std::vector<int> rewards;
    // The pool is a copy, so shuffling leaves the config's order alone. Taking from the front
    // draws no entry twice, and a pool of 2 asked for 3 gives both.
    const auto draw = [&](std::vector<int> pool, int count) {
        Random::Effects().Shuffle(pool);
        rewards.insert(rewards.end(), pool.begin(), pool.begin() + std::min(count, int(pool.size())));
    };
    draw(boosterRewardList, counts.boosterCount);
    draw(powerupRewardList, counts.powerupCount);
    return rewards;
}
