#pragma once
#include <optional>

#include "game/persistence/economy/Reward.h"
#include "game/persistence/tables/Tables.h"
#include "game/store/Pass.h"

/// The tables that sell: that of the shop the game opens when coins are short, and that of the shop with the tabs.
ENUM(OfferTable, int, IAPShop, Shop)

/// Something for money, a row of either table: what its card says, and how it is bought.
struct Offer {
    OfferTable table = OfferTable::IAPShop;
    int id = 0;
    std::string productId, title, price, off, icon;
    int coins = 0;
    int powerups = 0;          // of each of the four for inside a level
    int boosters = 0;          // of each of the three for a level's start,
    int64_t boosterTime = 0;   // or how long these are free
    int64_t livesTime = 0;
    std::optional<IAPItemIndex> pass;

    /// None when there is no such row.
    static std::optional<Offer> Of(OfferTable table, int id);
    /// Tells the store's manager what every row gives, for purchases that arrive late.
    static void AnnounceAll();

    bool CanBuy() const;
    /// What the store asks for it, in the player's money.
    std::string Price() const;
    std::vector<Reward> Rewards() const;
    /// Hands it out after its purchase. False, and nothing given, when it cannot be bought (again).
    bool Grant() const;
    /// Takes the money, grants it and shows what came; then calls `bought`.
    void Buy(std::function<void()> bought = {}) const;
};
