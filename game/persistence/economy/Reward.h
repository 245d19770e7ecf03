#pragma once
#include "game/persistence/economy/BoosterConfig.h"

ENUM(RewardType, int, Coins, Powerup, Booster, Energy, Package, Double, Ticket, Step5, Diamonds, NoAds)

/// Something to give to the player: so many of a kind, or with no amount, a kind for so many minutes.
struct Reward {
    FIELDS(Reward, engine::Record, RewardType, PowerupType, BoosterType, Amount, Minutes, IconPath)
    ::RewardType RewardType = ::RewardType::Coins;
    ::PowerupType PowerupType = ::PowerupType::Hammer;
    ::BoosterType BoosterType = ::BoosterType::BombBooster;
    int Amount = 0;
    int Minutes = 0;
    std::string IconPath;
};

class RewardAmountMinutesUtility {
public:
    /// "x3", or how long it lasts: "1d1h".
    static std::string GetString(int amount, int minutes);
};
