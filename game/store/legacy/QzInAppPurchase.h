#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

ENUM(PurchaseResponseCode, int, AlreadyOwned, BillingUnavailable, ItemUnavailable, ConsumeFailed, UnknownError, Failed,
     Canceled, Success)

struct PurchaseResponse {
    std::string productId, purchaseToken;
    PurchaseResponseCode responseCode = PurchaseResponseCode::AlreadyOwned;

    bool success() const { return responseCode == PurchaseResponseCode::Success; }
};

/// How the plug-in tells of a completed purchase.
struct PurchaseJSON {
    FIELDS(PurchaseJSON, engine::Record, sku, purchaseToken)
    std::string sku, purchaseToken;
};

/// The older store's bridge to a plug-in of the platform, which answers by calling operations of the object
/// "QzInAppPurchase" by name. The game ships without such a plug-in, so no purchase completes this way. A purchase's
/// token is a secret and stays out of the log.
class QzInAppPurchase : public engine::Component {
    FIELDS(QzInAppPurchase, engine::Component, setupFinished, queryInventoryFinished, purchaseCompleteJSON,
           purchaseComplete, purchaseAlreadyOwned, purchaseBillingUnavailable, purchaseItemUnavailable,
           purchaseUnknownError, purchaseFailed, purchaseCanceled, purchaseConsumeSuccess, purchaseConsumeFailed)
    using Id = const std::string&;
    using Ids = const std::vector<std::string>&;

    /// The variant that the settings name.
    static engine::Ref<QzInAppPurchase> instance();

    engine::Event<const PurchaseResponse&> onPurchaseComplete;
    engine::Event<bool> onSetupComplete, onQueryInventoryComplete;

    // --- to the plug-in ---
    virtual void updateProductList(Ids consumable, Ids nonConsumable);
    virtual void updateProductList(Id consumable, Id nonConsumable) {}
    virtual void Init() {}
    virtual void start(Ids consumable, Ids nonConsumable, const std::string& setup) {}
    virtual void buy(Id productId) {}
    virtual void consumePurchase(const std::string& purchaseToken) {}
    virtual void restorePurchases() {}
    virtual std::string GetFormatedPrice(Id productId) const { return "- Buy -"; }
    virtual void QueryInventory() {}
    virtual bool IsInventoryAvailable() const { return false; }

    // --- from the plug-in ---
    void setupFinished(const std::string& success);
    void queryInventoryFinished(const std::string& success);
    void purchaseCompleteJSON(const std::string& json);
    void purchaseComplete(Id productId) { onPurchaseComplete({productId, "", PurchaseResponseCode::Success}); }
    void purchaseAlreadyOwned(Id productId) { Refused(__func__, productId, PurchaseResponseCode::AlreadyOwned); }
    void purchaseBillingUnavailable(Id productId) {
        Refused(__func__, productId, PurchaseResponseCode::BillingUnavailable);
    }
    void purchaseItemUnavailable(Id productId) { Refused(__func__, productId, PurchaseResponseCode::ItemUnavailable); }
    void purchaseUnknownError(Id productId) { Refused(__func__, productId, PurchaseResponseCode::UnknownError); }
    void purchaseFailed(Id productId) { Refused(__func__, productId, PurchaseResponseCode::Failed); }
    void purchaseCanceled(Id productId) { Refused(__func__, productId, PurchaseResponseCode::Canceled); }
    void purchaseConsumeSuccess(const std::string&) { engine::Log::Info("purchaseConsumeSuccess "); }
    void purchaseConsumeFailed(const std::string&) { engine::Log::Info("purchaseConsumeFailed "); }

    // --- the game itself calls none of these ---
    virtual std::string GetPriceCurrencyCode(Id productId) const { return ""; }
    virtual std::string GetPriceAmountMicros(Id productId) const { return ""; }

private:
    void Refused(const char* message, Id productId, PurchaseResponseCode code);
};

/// Answers every purchase as cancelled.
class QzInAppPurchaseAndroid : public QzInAppPurchase {
    FIELDS(QzInAppPurchaseAndroid, QzInAppPurchase)
    using QzInAppPurchase::updateProductList;

    void updateProductList(Id consumable, Id nonConsumable) override;
    void buy(Id productId) override { purchaseCanceled(productId); }
    void consumePurchase(const std::string& purchaseToken) override;
};

/// Never answers.
class QzInAppPurchaseAmazon : public QzInAppPurchase {
    FIELDS(QzInAppPurchaseAmazon, QzInAppPurchase)
};
