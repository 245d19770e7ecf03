#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/services/Store.h"
#include "game/framework/event/EventManager.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/economy/Reward.h"
#include "game/shared/singleton/Singleton.h"
#include "game/store/purchase/IAPOrderReporter.h"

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

/// The one way to the platform's store. Every product has one seller, who grants it however and whenever its order
/// arrives; an order is closed only when its grant is stored.
///
///     IAPManager::instance()->Sells("pigbank_2.99", {.canBuy = ..., .grant = ...});   // at login
///     IAPManager::instance()->BuyProduct("pigbank_2.99", [](const auto& given) { /* celebrate */ });
class IAPManager : public BehaviourSingleton<IAPManager>, public engine::StoreListener {
    FIELDS(IAPManager, engine::Component, iapData)
public:
    /// What was given, to be shown; it may be empty. None refuses: the order stays open and is offered again soon.
    using Granted = std::optional<std::vector<Reward>>;
    struct Seller {
        std::function<bool()> canBuy;  // asked before money is taken; none: always
        std::function<Granted()> grant;
        std::optional<UIType> panel{};  // where the goods are found; it opens at home
    };
    using Celebration = std::function<void(const std::vector<Reward>& given)>;

    engine::Ref<IAPData_SO> iapData;
    /// The store was reached, and knows what the player owns.
    engine::Event<> initialized;

    /// Tells the store the catalogue. The callback runs once when that has ended, well or not.
    void Initialize(std::function<void()> callback = {});
    void Sells(const std::string& productId, Seller seller);

    /// One purchase at a time; while it lasts, others are ignored. The callback runs after the grant if the store
    /// answers in time. What arrives later, or when the buyer has gone elsewhere, is granted all the same, and shown
    /// in the garage.
    void BuyProduct(const std::string& productId, Celebration callback = {});
    /// The same for buyers who want the usual celebration: a sound, `then`, and the popup with what came.
    void BuyAndShow(const std::string& productId, engine::Delegate<> then = {});
    /// For callbacks: the popup with what came.
    void ShowGiven(const std::vector<Reward>& given);
    /// It is paid and waits for its grant.
    bool HasOpenOrder(const std::string& productId) const;

    /// By its index, or by its id when that is -1. Null when there is none.
    const IAPUnit* SearchProduct(int index, std::string_view productId) const;
    /// "pigbank_2.99" costs 2.99; 0 when the id tells no price.
    static float ExtractPriceFromProductId(const std::string& productId);
    /// Whether the player can still buy what is owned for good. True as long as the store has not answered.
    bool CheckNonConsumableCanBuy(const std::string& productId) const;
    /// Asks the store again what the player owns. Answers whether there was anything.
    void RestorePurchase(std::function<void(bool restored)> answer);

    void Awake() override;
    void Begin() override;
    void Update() override;
    void OnDestroy() override;

private:
    /// Somebody who waits for an order.
    struct Buyer {
        Celebration callback;
    };

    void OnInitialized() override;
    void OnInitializeFailed() override;
    bool ProcessPurchase(const engine::Purchase& purchase) override;
    void OnPurchaseFailed(const engine::Product& product, engine::PurchaseFailure failure) override;

    /// Answers whether the order can be closed.
    bool ProcessProduct(const engine::Purchase& purchase, const std::optional<Buyer>& buyer);
    void OfferAgain(engine::Purchase order, const std::optional<Buyer>& buyer = {});
    std::optional<Buyer> TakeBuyer(const std::string& productId);
    void Track(const engine::Purchase& purchase);
    void Fail(const char* why);
    void FailEvent(IAPEventArgs& e);
    /// The player still looks at what was open at the purchase.
    bool IsBuyerThere() const;
    void Tell(const std::string& words);
    void Show(PopupData popup, bool isBuyerThere);
    void ShowGoods(const std::string& productId, const std::vector<Reward>& given, bool isBuyerThere);
    void ShowLateNews();

    std::function<void()> passInit;
    engine::Store* m_StoreController = nullptr;  // once it has answered
    IAPOrderReporter _orderReporter;
    std::map<std::string, Seller> sellers_;
    bool _isBuying = false;
    std::string productInFlight_;
    Celebration _iapCallBack;  // of that purchase; it runs once at most
    std::vector<engine::Purchase> openOrders_;
    std::set<std::string> deferred_;  // products whose payment is on its way
    std::vector<UIType> counter_;     // the panels that were open at the last purchase
    std::deque<PopupData> unseen_;    // waits until the player may be told
    float untilNextOffer_ = 0;
    std::string failure_;  // the key of the words for the last one
    std::function<void(bool)> restored_;
};
