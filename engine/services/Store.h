#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/services/Service.h"

namespace engine {

ENUM(ProductType, int, Consumable, NonConsumable, Subscription)

struct Product {
    std::string id;
    ProductType type = ProductType::Consumable;
};

struct Purchase {
    Product product;
    std::string receipt;  // JSON with the members Store, TransactionID and Payload
    std::string transactionId;
    bool deferred = false;  // the player has yet to pay, perhaps days from now
};

ENUM(PurchaseFailure, int, Canceled, PaymentDeclined, ProductUnavailable, AlreadyOwned, NoAnswer)

/// Who buys. A purchase that it does not call finished is brought again, in this run or a later one.
class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed() = 0;
    /// Returns whether the purchase is finished.
    virtual bool ProcessPurchase(const Purchase& purchase) = 0;
    virtual void OnPurchaseFailed(const Product& product, PurchaseFailure failure) = 0;
};

/// The shop of the platform, which takes the money.
class Store : public Service {
public:
    /// The listener stays in place until the next call; none ends the listening.
    void Initialize(std::string_view environment, std::vector<Product> catalogue, StoreListener* listener);
    void Forget(StoreListener* listener);
    bool IsInitialized() const { return isInitialized_; }

    /// One purchase at a time. False when the store cannot even begin: not initialised, or no such product.
    bool Buy(std::string_view productId);

    /// Closes a purchase that the listener had left open.
    virtual void Finish(const std::string& transactionId) = 0;

    const Product* Find(std::string_view productId) const;
    /// What can be owned for good or for a time; false for consumables.
    virtual bool Owns(std::string_view productId) const = 0;
    /// When the current period of a running subscription began, in ticks of the local clock.
    virtual std::optional<int64_t> SubscribedSince(std::string_view productId) const = 0;
    /// The price as the player reads it.
    virtual std::string PriceText(std::string_view productId) const = 0;

protected:
    virtual void StartInitializing(std::string_view environment) = 0;
    virtual void StartBuying(const Product& product) = 0;

    void ReportInitialized(bool success);
    /// Returns whether the purchase is finished.
    bool ReportPurchase(const Purchase& purchase);
    void ReportFailure(const Product& product, PurchaseFailure failure);

private:
    std::vector<Product> catalogue_;
    StoreListener* listener_ = nullptr;
    bool isInitialized_ = false;
    bool isInitializing_ = false;
    int limit_ = 0;   // number of the time limit in force; an answer ends it
    int buying_ = 0;  // number of the purchase that waits for its answer, 0 for none
    std::string buyingId_;
    int purchases_ = 0;
};

}  // namespace engine
