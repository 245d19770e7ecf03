#pragma once
#include <array>
#include <map>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Fields.h"
#include "game/persistence/economy/BoosterConfig.h"

/// What opens after how many passed levels: config/UnlockLevels.json, the one table of it.
struct UnlockLevels : engine::Asset {
    static constexpr int never = 99999;
    /// The next level of an event that has opened for the last time. Its window names it.
    static constexpr int noMore = 999;

    FIELDS(UnlockLevels, engine::Record, shop, piggyBank, specialSale, cards, shopOffers, quests, streak, battlePass,
           races, polarSurvival, boosters, powerups)
    int shop = 5;  // its wheel and its free gifts
    int piggyBank = 10, specialSale = 10;
    int cards = 11;  // of the week and of the month
    int shopOffers = 16;
    int quests = 22;
    int streak = 33;  // the level that is played counts here, and for boosters and powerups
    int battlePass = 36;
    std::vector<int> races, polarSurvival;  // one after the other
    /// Three slots before a level, then the cells of the bar inside it.
    std::array<int, 9> boosters{14, 25, 34, 8, 25, 32, 35, 25, 32};
    std::map<PowerupType, int> powerups;  // of the classic board

    static const UnlockLevels& Table();
    /// The level itself, or never for players of the reduced game.
    static int UnlessReduced(int level);
};
