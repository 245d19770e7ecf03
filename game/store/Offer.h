#pragma once
#include <optional>

#include "game/persistence/economy/Reward.h"
#include "game/persistence/tables/Tables.h"
#include "game/store/Pass.h"

/// The tables that sell: that of the shop the game opens when coins are short, that of the shop with the tabs, and the
/// products of `OffersDB`, by their place, each of which costs a video.
ENUM(OfferTable, int, IAPShop, Shop)

/// Something to buy, a row of one of the tables: what its card says, and how it is bought.
struct Offer {
    OfferTable table = OfferTable::IAPShop;
    int id = 0;
    std::string productId, title, price, off, icon;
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
    /// Takes the money or shows the video, grants the offer and shows what came; then calls `bought`.
    void Buy(std::function<void()> bought = {}) const;
};
