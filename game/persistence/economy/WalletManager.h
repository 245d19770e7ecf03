#pragma once
#include <functional>

#include "game/persistence/economy/SingleCurrencyPrice.h"

namespace ProtoModels {
struct PlayerModel;
}

/// The player's money. Reached as `QzPlayerSettings::instance()->walletManager`.
class WalletManager {
public:
    WalletManager(ProtoModels::PlayerModel& model, std::function<void()> onSave)
        : model_(model), onSave_(std::move(onSave)) {}

    int64_t CurrencyCount(CurrencyType type) const;
    bool CanBuyItemWithPrice(int cost, CurrencyType type) const { return CurrencyCount(type) >= cost; }
    bool CanBuyItemWithPrice(const SingleCurrencyPrice& price) const {
        return CanBuyItemWithPrice(price.cost, price.currency);
    }

    /// Ask first whether the player can pay: the balance stops at nothing.
    void BuyItem(int cost, CurrencyType type);
    void BuyItem(const SingleCurrencyPrice& price) { BuyItem(price.cost, price.currency); }
    // The same without a report.
    void BuyItemCoins(int cost) { Spend(CurrencyType::coins, cost); }
    void BuyItemDiamonds(int cost) { Spend(CurrencyType::diamonds, cost); }
    void BuyItemDollars(int cost) { Spend(CurrencyType::qzdollars, cost); }

    /// The amount may be negative. More than the cap is lost.
    void AddCurrency(CurrencyType type, int amount);
    void SetCurrency(CurrencyType type, int amount);

    int MaxCurrencyCount(CurrencyType type) const;

    /// Saves the profile, and sends all records to the account.
    void DoOnSave();

    // --- the game itself calls none of these ---
    bool CurrencyHasMax(CurrencyType type) const { return true; }

private:
    int32_t& Balance(CurrencyType type) const;
    void Put(CurrencyType type, int64_t balance);  // up to the cap
    void Spend(CurrencyType type, int cost);

    ProtoModels::PlayerModel& model_;
    std::function<void()> onSave_;
};
