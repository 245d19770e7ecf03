#pragma once
#include "game/persistence/economy/BoosterConfig.h"

ENUM(GiftType, int, Coins, Powerup, Booster, Energy, Stars)

/// One of the things in a gift box.
struct Gift {
    FIELDS(Gift, engine::Record, giftType, powerupType, boosterType, amount, hours)
    GiftType giftType = GiftType::Coins;
    PowerupType powerupType = PowerupType::Hammer;
    BoosterType boosterType = BoosterType::BombBooster;
    int amount = 0;
    int hours = 0;      // of unlimited lives
    int timeRatio = 1;  // of the last grant

    static Gift CreateCoins(int amount) { return {.giftType = GiftType::Coins, .amount = amount}; }
    static Gift CreateStars(int amount) { return {.giftType = GiftType::Stars, .amount = amount}; }
    static Gift CreateEnergy(int hours) { return {.giftType = GiftType::Energy, .hours = hours}; }
    static Gift CreatePowerup(PowerupType type, int amount) {
        return {.giftType = GiftType::Powerup, .powerupType = type, .amount = amount};
    }
    static Gift CreateBooster(BoosterType type, int amount) {
        return {.giftType = GiftType::Booster, .boosterType = type, .amount = amount};
    }

    int64_t duration() const;  // in ticks
    /// Gives it to the player. The ratio lengthens unlimited lives; amounts do not depend on it.
    void ConsumeGift(int ratio);
};

/// All that a gift box holds.
struct GiftsDefinition {
    FIELDS(GiftsDefinition, engine::Record, gifts)
    std::vector<Gift> gifts;

    void ConsumeGift(int ratio) {
        for (Gift& gift : gifts) gift.ConsumeGift(ratio);
    }

    // --- the game itself calls none of these ---
    void Add(const Gift& gift) { gifts.push_back(gift); }
};
