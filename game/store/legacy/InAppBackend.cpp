/*
 * Takes a purchase from the request to the platform's bridge through to the player's profile and
 * the listeners. InitializePurchasing connects the bridge and has to run before PurchaseItem. An
 * answer enters at OnBridgeAnswer; with a token it goes on to OnProductPurchased, which grants,
 * records and announces it. Refusals reach the listeners through the same TellPurchase, so a
 * screen that waits for an answer hears of either outcome.
 */
#include "game/store/legacy/InAppBackend.h"

#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/store/legacy/InAppPurchaseConfirmScreen.h"

using namespace engine;
using QzMatch3::NavigationManager;

REGISTER(InAppBackend)

InAppBackend::PurchasesList::PurchasesList(const OffersDB& offers) {
    // When two entries share an id, only the one that GetProduct finds for it passes the pointer
    // comparison. The list keeps pointers into the catalogue, which therefore has to outlive it.
    for (const OffersDB::ProductDefinition& product : offers.products)
        if (!product.productID.empty() && offers.GetProduct(product.productID) == &product)
            objectsThatCanBePurchased.push_back(&product);
}

std::vector<std::string> InAppBackend::PurchasesList::Ids(bool consumable) const {
    std::vector<std::string> ids;
    for (const auto* product : objectsThatCanBePurchased)
        if (product->isConsumable() == consumable) ids.push_back(product->productID);
    return ids;
}

void InAppBackend::InitializePurchasing() {
    // A second call must not add the handlers again, or one answer would be handled twice.
    if (inApp) return;
    inApp = QzInAppPurchase::instance();
    // Both handlers are in place before start, so an answer that comes during that call still
    // finds them.
    inApp->onSetupComplete.Add(this, &InAppBackend::OnSetupComplete);
    inApp->onPurchaseComplete.Add(this, &InAppBackend::OnBridgeAnswer);
    const PurchasesList list(*OffersDB::instance());
    inApp->start(list.Ids(true), list.Ids(false), OffersDB::instance()->platformSetup);
}

void InAppBackend::AddListener(const Ref<Listener>& listener) {
    if (std::find(listeners.begin(), listeners.end(), listener) == listeners.end()) listeners.push_back(listener);
}

void InAppBackend::OnSetupComplete(bool success) {
    if (success) inApp->restorePurchases();
    for (const Ref<Listener>& listener : std::vector(listeners))
        if (listener) listener->OnInitialized({success});
}

void InAppBackend::TellPurchase(const PurchaseEventArguments& purchase) {
    for (const Ref<Listener>& listener : std::vector(listeners))  // they come and go meanwhile
        if (listener) listener->OnPurchase(purchase);
}

void InAppBackend::OnApplicationPause(bool paused) {
    if (!paused && inApp) inApp->restorePurchases();
}

const OffersDB::ProductDefinition* InAppBackend::FindInAppForId(std::string_view productId) const {
    return OffersDB::instance()->GetProduct(productId);
}

std::string InAppBackend::LocalisedPriceString(const std::string& productId) const {
    return inApp ? inApp->GetFormatedPrice(productId) : "Buy";
}

// An unknown id is answered at once, before this returns, so a caller must be listening already.
void InAppBackend::PurchaseItem(const std::string& productId) {
    if (FindInAppForId(productId))
        inApp->buy(productId);
    else
        TellPurchase({false, productId});
}

/// A success without a token could be sent again and again.
void InAppBackend::OnBridgeAnswer(const PurchaseResponse& response) {
    // The code alone does not decide: purchaseComplete sends Success with an empty token, and that
    // ends here as a failure.
    if (response.purchaseToken.empty())
        TellPurchase({false, response.productId});
    else
        OnProductPurchased(response);
}

void InAppBackend::OnProductPurchased(const PurchaseResponse& response) {
    const OffersDB::ProductDefinition* product = FindInAppForId(response.productId);
    if (!response.success() || !product) return TellPurchase({false, response.productId});
    QzPlayerSettings& profile = *QzPlayerSettings::instance();
    // A token that comes back grants nothing more. The bridge is still told to consume it, and
    // listeners get a failure.
    if (profile.IsPurchaseConsumed(response.purchaseToken)) {
        Log::Info("PURCHASE ALREADY CONSUMED");
        inApp->consumePurchase(response.purchaseToken);
        return TellPurchase({false, response.productId});
    }
    // Nothing returns early from here on. The grant and the record, with the token as its receipt,
    // are done before listeners are told, so they see the new state of the profile.
    product->ConsumeProduct();
    inApp->consumePurchase(response.purchaseToken);
    ProtoModels::InAppPurchaseDAO purchase;
    purchase.productId = response.productId;
    purchase.purchasedSomething = true;
    purchase.receipt = response.purchaseToken;
    purchase.timeUtc = Clock::UtcNow();
    profile.AddPurchase(purchase);
    TellPurchase({true, response.productId});
    ShowConfirmation(*product);
}

void InAppBackend::ShowConfirmation(const OffersDB::ProductDefinition& product) {
    const Ref<NavigationManager> screens = NavigationManager::instance();
    const auto screen = screens ? screens->GetObject<InAppPurchaseConfirmScreen>() : nullptr;
    if (!screen) return;
    // A confirm screen that is already in front is told directly instead of being pushed again. If
    // it heard the same news through TellPurchase, it is celebrating and ignores this call.
    if (screens->CurrentScreen() && screens->CurrentScreen()->gameObject == &screen->GetObject())
        screen->OnPurchase({true, product.productID});
    else
        screen->Show({product, true});
}
