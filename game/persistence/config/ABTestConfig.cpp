#include "game/persistence/config/ABTestConfig.h"

std::vector<std::pair<std::string, int>> ABTestConfig::All() {
    return {{"AddMovesFreeCont", AddMovesFreeCont},
            {"LivesCountdown", LivesCountdown},
            {"IsShowAdsCoinIcon", IsShowAdsCoinIcon},
            {"FreeCoinsCountdown", FreeCoinsCountdown},
            {"CanNoNetworkPlay", CanNoNetworkPlay},
            {"AppopenType", AppopenType},
            {"AdsConfigType", AdsConfigType},
            {"NewbieType", NewbieType},
            {"IAPSwitch", IAPSwitch},
            {"AdsConfigV25", AdsConfigV25},
            {"AdsConfigV26", AdsConfigV26},
            {"CarIndexGroup", CarIndexGroup},
            {"ABTestConfigV27", ABTestConfigV27}};
}
