#pragma once
#include <array>

namespace Match3Core {

/// Prices, limits and unlock levels of the board engine.
struct GeneralConfig {
    static constexpr int LifeTotal = 5;
    static constexpr int LifeRecoverTime = 1800;  // seconds
    static constexpr int BuyFullLifeCost = 900;
    static constexpr int SendNoLifeLevelDataCoinNumber = 900;
    /// Levels at which boosters unlock: three slots before a level, then the cells of the bar inside it.
    static constexpr std::array<int, 9> ItemUnlockLevel{14, 25, 34, 8, 25, 32, 35, 25, 32};
    static constexpr std::array<int, 10> ItemUnlockSendNumber{3, 3, 3, 3, 3, 3, 3, 3, 3, 3};
    static constexpr std::array<int, 9> ItemBuyPrice{1800, 1800, 1800, 1800, 1800, 1800, 1800, 3600, 2700};
};

}  // namespace Match3Core
