#include "game/store/purchase/IAPManager.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/analytics/AppAnalyticsTrack.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/ui/settings/UISettingPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/store/purchase/IAPOrderReporter.h"

using namespace engine;

REGISTER(IAPManager)

namespace {

constexpr const char* environment = "production";

Store& TheStore() { return *Application::Current().services->store; }
const std::vector<IAPUnit>& Catalogue() { return ConfigAsset<IAPData_SO>("IAPData")->iapUnits; }

/// The purchases that were granted. The store brings one again until it knows that we have it, and a kill may come
/// between the grant and that moment; the note travels with the grant, in the same write.
class GrantedOrders {
public:
    static bool Has(const std::string& id) { return Stored().GetString(name).find(id + '\n') != std::string::npos; }
    static void Add(const std::string& id) {
        std::string all = id + '\n' + Stored().GetString(name);
        if (all.size() > longest) all.erase(all.rfind('\n', longest) + 1);
        Stored().SetString(name, all);
    }

private:
    static constexpr const char* name = "GrantedOrders";
    static constexpr size_t longest = 4000;  // the last hundred or so
    static Preferences& Stored() { return Application::Current().storage->preferences; }
};

}  // namespace

void IAPManager::Begin() {
    Initialize();
    // Purchases of an earlier run came before anybody could grant them.
    ProcedureLogin::SaveLoaded().Add(this, [this] {
        After(0, [this] {
            if (std::exchange(hasUngranted_, false)) Initialize();
        });
    });
    UISettingPanel::RestoreAsked().Add(this, &IAPManager::RestorePurchase);
}

void IAPManager::OnDestroy() { TheStore().Forget(this); }

void IAPManager::Initialize() {
    std::vector<Product> products;
    for (const IAPUnit& unit : Catalogue()) products.push_back({unit.productId, unit.productType});
    TheStore().Initialize(environment, std::move(products), this);
}

void IAPManager::OnInitialized() {
    initialized();
    if (!restored_) return;
    const auto isOwned = [](const IAPUnit& unit) { return TheStore().Owns(unit.productId); };
    std::exchange(restored_, nullptr)(std::any_of(Catalogue().begin(), Catalogue().end(), isOwned));
}

void IAPManager::OnInitializeFailed() {
    if (restored_) std::exchange(restored_, nullptr)(false);
}

void IAPManager::RestorePurchase(std::function<void(bool)> answer) {
    restored_ = std::move(answer);
    Initialize();
}

bool IAPManager::CheckNonConsumableCanBuy(const std::string& productId) const {
    return !TheStore().IsInitialized() || !TheStore().Owns(productId);
}

std::string IAPManager::PriceText(const std::string& productId, const std::string& otherwise) const {
    const std::string price = productId.empty() ? "" : TheStore().PriceText(productId);
    return price.empty() ? otherwise : price;
}

void IAPManager::BuyProduct(const std::string& productId, std::function<void()> granted) {
    if (buying_) return;
    if (!TheStore().IsInitialized()) Initialize();  // for the next try
    buying_ = {productId, std::move(granted)};
    if (TheStore().Buy(productId)) return;
    Log::Warning("The store cannot sell \"{}\" now.", productId);
    AppAnalyticsTrack::OnIAPPurchaseFailed(NameOf(PurchaseFailure::ProductUnavailable));
    Fail("StoreUnavailable");
}

bool IAPManager::OnPurchase(const Purchase& purchase) {
    const std::string& id = purchase.product.id;
    const auto granted = buying_ && buying_->productId == id ? std::exchange(buying_, {})->granted : nullptr;
    if (purchase.deferred) {  // the player pays later, and may go on buying
        if (granted) GameModule::UI->OpenPanel(UIType::IAPFailPopup, std::string("PaymentPending"));
        return false;
    }
    if (GrantedOrders::Has(purchase.transactionId)) return true;
    if (granted)
        granted();
    else if (!Grant(id))
        return false;
    GrantedOrders::Add(purchase.transactionId);
    GameModule::Event->Fire(IAPEventArgs::Create(true));
    Track(purchase);
    return Application::Current().storage->Flush();
}

bool IAPManager::Grant(const std::string& productId) {
    const auto seller = sellers_.find(productId);
    if (seller == sellers_.end()) hasUngranted_ = true;
    return seller != sellers_.end() && seller->second();
}

void IAPManager::Track(const Purchase& purchase) {
    const std::string& id = purchase.product.id;
    const auto unit =
        std::find_if(Catalogue().begin(), Catalogue().end(), [&](const IAPUnit& unit) { return unit.productId == id; });
    const int cents = unit == Catalogue().end() ? 0 : unit->revenue;
    const float revenue = float(cents) / 100;
    AttributionTrack::IAPTrack(revenue, id, purchase.receipt, purchase.transactionId);
    if (purchase.product.type == ProductType::Subscription) {
        AttributionTrack::IAPSubscriptionTrack();
        AppAnalyticsTrack::OnPurchaseSubscription(revenue);
    }
    ProductAnalyticsTrack::IAPTracking(revenue, id, purchase.transactionId);
    ProductAnalyticsTrack::IndependentEventRecord("IAPReceipt", {{id, purchase.transactionId}});
    AppAnalyticsTrack::OnIAPPurchasedSuccess(id, revenue, purchase.transactionId);
    IAPOrderReporter::Report(id, purchase.receipt, cents);
}

void IAPManager::OnPurchaseFailed(const Product& product, PurchaseFailure failure) {
    AppAnalyticsTrack::OnIAPPurchaseFailed(NameOf(failure));
    if (!buying_ || buying_->productId != product.id) return;
    if (failure == PurchaseFailure::AlreadyOwned) initialized();  // our own notes were behind
    switch (failure) {
        case PurchaseFailure::Canceled: return Fail("PurchaseCanceled");
        case PurchaseFailure::PaymentDeclined: return Fail("PaymentDeclined");
        case PurchaseFailure::AlreadyOwned: return Fail("AlreadyOwned");
        default: return Fail("StoreUnavailable");
    }
}

void IAPManager::Fail(const char* why) {
    buying_.reset();
    GameModule::Event->Fire(IAPEventArgs::Create(false));
    GameModule::UI->OpenPanel(UIType::IAPFailPopup, std::string(why));
}
