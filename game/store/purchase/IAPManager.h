#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/services/Store.h"
#include "game/framework/event/EventManager.h"
#include "game/shared/singleton/Singleton.h"

/// How a purchase ended.
struct IAPEventArgs : EventArgs<IAPEventArgs> {
    IAPEventArgs(bool result = false) : Result(result) {}
    bool Result;
};

/// A product of the platform's store.
struct IAPUnit {
    FIELDS(IAPUnit, engine::Record, index, productId, productType, revenue)
    int index = 0;
    std::string productId;
    engine::ProductType productType{};
    int revenue = 0;  // its price in US cents, for reports
};

/// Everything that can be bought for money: "config/IAPData.json".
struct IAPData_SO : engine::Asset {
    FIELDS(IAPData_SO, engine::Record, iapUnits)
    std::vector<IAPUnit> iapUnits;
};

/// The one way to the platform's store. It takes the money and sees to it that every paid purchase is granted once,
/// whatever happens between payment and grant; what a product gives is the seller's business.
///
///     IAPManager::instance()->BuyProduct("coins_1000_1.99", [] { /* grant it, show it */ });
class IAPManager : public BehaviourSingleton<IAPManager>, public engine::StoreListener {
    FIELDS(IAPManager, engine::Component)
public:
    /// `granted` runs once the player has paid, and never otherwise. One purchase at a time; while it lasts, others are
    /// ignored.
    void BuyProduct(const std::string& productId, std::function<void()> granted);

    /// What a product gives when nobody waits for it any more: the game was closed before the store answered, or the
    /// payment took days. Sellers say so at every login. Answers false to be asked again at the next start.
    void Sells(const std::string& productId, std::function<bool()> grant) { sellers_[productId] = std::move(grant); }

    /// The store was reached, and knows what the player owns.
    engine::Event<> initialized;

    /// Whether the player can still buy what is owned for good. True as long as the store has not answered.
    bool CheckNonConsumableCanBuy(const std::string& productId) const;
    /// As the store writes it in the player's money, or `otherwise`.
    std::string PriceText(const std::string& productId, const std::string& otherwise = {}) const;
    /// Asks the store again what the player owns. Answers whether there was anything.
    void RestorePurchase(std::function<void(bool restored)> answer);

    void Begin() override;
    void OnDestroy() override;

private:
    struct Buying {
        std::string productId;
        std::function<void()> granted;
    };

    void Initialize();
    bool Grant(const std::string& productId);
    void Fail(const char* why);
    void Track(const engine::Purchase& purchase);

    void OnInitialized() override;
    void OnInitializeFailed() override;
    bool OnPurchase(const engine::Purchase& purchase) override;
    void OnPurchaseFailed(const engine::Product& product, engine::PurchaseFailure failure) override;

    std::optional<Buying> buying_;
    std::map<std::string, std::function<bool()>> sellers_;
    bool hasUngranted_ = false;
    std::function<void(bool)> restored_;
};
