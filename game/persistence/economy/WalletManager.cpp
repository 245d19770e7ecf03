#include "game/persistence/economy/WalletManager.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/persistence/cloud/CloudAccounts.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/records/ProtoModels.h"

namespace {

bool IsDefined(CurrencyType type) { return !engine::NameOf(type).empty(); }

Currency Reported(CurrencyType type) {
    if (type == CurrencyType::coins) return Currency::Coin;
    return type == CurrencyType::diamonds ? Currency::Diamond : Currency::Dollars;
}

}  // namespace

int32_t& WalletManager::Balance(CurrencyType type) const {
    switch (type) {
        case CurrencyType::coins: return model_.coins;
        case CurrencyType::diamonds: return model_.stars;
        default: return model_.velmoraDollars;
    }
}

int64_t WalletManager::CurrencyCount(CurrencyType type) const { return Balance(type); }

int WalletManager::MaxCurrencyCount(CurrencyType type) const {
    const ConfigBase& config = *ConfigBase::instance();
    switch (type) {
        case CurrencyType::coins: return config.coinsCap;
        case CurrencyType::qzdollars: return config.qzDollarsCap;
        case CurrencyType::diamonds: return config.tokensCap;
    }
    return 0;
}

void WalletManager::Put(CurrencyType type, int64_t balance) {
    constexpr int64_t lowest = std::numeric_limits<int32_t>::min();
    if (IsDefined(type))
        Balance(type) = static_cast<int32_t>(std::clamp<int64_t>(balance, lowest, MaxCurrencyCount(type)));
}

void WalletManager::DoOnSave() {
    if (onSave_) onSave_();
    CloudSave::instance()->ProgressMade();
    CloudAccounts::SaveAllUserdataToCloud();
}

void WalletManager::Spend(CurrencyType type, int cost) {
    Put(type, std::max<int64_t>(0, CurrencyCount(type) - cost));
    DoOnSave();
}

void WalletManager::BuyItem(int cost, CurrencyType type) {
    switch (type) {
        case CurrencyType::diamonds: BuyItemDiamonds(cost); break;
        case CurrencyType::coins: BuyItemCoins(cost); break;
        default: BuyItemDollars(cost);
    }
    ProductAnalyticsTrack::CurrencyDecrease(Reported(type), static_cast<float>(cost), "Default", "Default");
}

void WalletManager::AddCurrency(CurrencyType type, int amount) {
    Put(type, CurrencyCount(type) + amount);
    if (IsDefined(type))
        ProductAnalyticsTrack::CurrencyIncrease(Reported(type), static_cast<float>(amount), "Default", "Default");
    DoOnSave();
}

void WalletManager::SetCurrency(CurrencyType type, int amount) {
    Put(type, amount);
    DoOnSave();
}
