#pragma once
#include <algorithm>
#include <array>

namespace Match3Core {

/// What going on after the last move costs and brings.
struct AddMovesConfigData {
    int ID = 0;  // the how-manieth continue of the level
    int GoldNum = 0;
    int Moves = 0;
    int Bee = 0, Rocket = 0, Bomb = 0, Crown = 0;  // flying, line, area and colour bombs placed on the board
};

struct AddMovesConfig {
    static constexpr std::array<AddMovesConfigData, 8> Config{{
        {1, 900, 5, 0, 0, 0, 0},
        {2, 1200, 5, 0, 1, 0, 0},
        {3, 1800, 5, 1, 0, 1, 0},
        {4, 2400, 5, 1, 0, 0, 1},
        {5, 3000, 10, 0, 1, 1, 1},
        {6, 3600, 15, 1, 1, 1, 1},
        {7, 3600, 25, 1, 1, 1, 1},
        {8, 3600, 50, 1, 1, 1, 1},
    }};
    /// Zeros for a continue that has no row.
    static AddMovesConfigData GetAddMovesData(int purchasingID) {
        const auto row = std::ranges::find(Config, purchasingID, &AddMovesConfigData::ID);
        return row == Config.end() ? AddMovesConfigData() : *row;
    }
};

}  // namespace Match3Core
