#pragma once
#include "game/persistence/economy/OffersDB.h"
#include "game/shared/singleton/Singleton.h"
#include "game/store/legacy/QzInAppPurchase.h"

/// Grants the products of the older store, `OffersDB`, and tells those who show them.
class InAppBackend : public BehaviourSingletonInit<InAppBackend> {
    FIELDS(InAppBackend, engine::Component)
    struct InitializeArguments {
        bool isSuccess = false;
    };
    struct PurchaseEventArguments {
        bool isSuccess = false;
        std::string productId;
    };
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnInitialized(const InitializeArguments&) {}
        virtual void OnPurchase(const PurchaseEventArguments&) {}
    };
    /// The products that have an id, each once, in the catalogue's order.
    struct PurchasesList {
        explicit PurchasesList(const OffersDB& offers);
        std::vector<std::string> Ids(bool consumable) const;

        std::vector<const OffersDB::ProductDefinition*> objectsThatCanBePurchased;
    };

    void AddListener(const engine::Ref<Listener>& listener);
    void RemoveListener(const engine::Ref<Listener>& listener) { std::erase(listeners, listener); }

    void InitializePurchasing();
    void PurchaseItem(const std::string& productId);
    /// Grants a success once for each token, and always without one: only the game itself may call it so.
    void OnProductPurchased(const PurchaseResponse& response);
    std::string LocalisedPriceString(const std::string& productId) const;
    /// Null for an unknown id.
    const OffersDB::ProductDefinition* FindInAppForId(std::string_view productId) const;

    void Init() override { InitializePurchasing(); }
    void OnApplicationPause(bool paused) override;

    // --- the game itself calls none of these ---
    bool IsInitialized() const { return bool(inApp); }

private:
    void OnSetupComplete(bool success);
    void OnBridgeAnswer(const PurchaseResponse& response);
    void TellPurchase(const PurchaseEventArguments& purchase);
    void ShowConfirmation(const OffersDB::ProductDefinition& product);

    engine::Ref<QzInAppPurchase> inApp;
    std::vector<engine::Ref<Listener>> listeners;
};
