/*
 * Turns the plug-in's calls into the events that InAppBackend listens to, and creates the one
 * bridge of a run. Results come in as words, ids or JSON and leave as a bool or a
 * PurchaseResponse.
 */
#include "game/store/legacy/QzInAppPurchase.h"

#include <strings.h>

#include "game/persistence/config/ConfigBase.h"
#include "game/shared/format/QzFormat.h"

using namespace engine;

REGISTER(QzInAppPurchaseAndroid)
REGISTER(QzInAppPurchaseAmazon)

namespace {
bool IsSuccess(const std::string& word) { return strcasecmp(word.c_str(), "success") == 0; }
}  // namespace

Ref<QzInAppPurchase> QzInAppPurchase::instance() {
    static PerRun<Ref<QzInAppPurchase>> instance_;
    if (*instance_) return *instance_;
    Ref<Object> carrier = FindObject("QzInAppPurchase");
    if (!carrier) carrier = NewObject("QzInAppPurchase");
    carrier->KeepAcrossScenes();
    // A bridge that the object already carries wins over the settings, and its Init is not called
    // here.
    instance_ = carrier->Get<QzInAppPurchase>();
    if (*instance_) return *instance_;
    if (ConfigBase::instance()->inAppProvider == InAppProvider::AmazonInApp)
        instance_ = carrier->Add<QzInAppPurchaseAmazon>();
    else
        instance_ = carrier->Add<QzInAppPurchaseAndroid>();
    (*instance_)->Init();
    return *instance_;
}

void QzInAppPurchase::updateProductList(Ids consumable, Ids nonConsumable) {
    // Goes on to the virtual overload for text, so a variant overrides just that one: the ids "a"
    // and "b" arrive as "a,b".
    updateProductList(QzFormat::Implode(consumable, ","), QzFormat::Implode(nonConsumable, ","));
}

void QzInAppPurchase::setupFinished(const std::string& success) { onSetupComplete(IsSuccess(success)); }

void QzInAppPurchase::queryInventoryFinished(const std::string& success) {
    Log::Info("Query inventory {}", IsSuccess(success) ? "True" : "False");
    onQueryInventoryComplete(IsSuccess(success));
}

void QzInAppPurchase::purchaseCompleteJSON(const std::string& json) {
    const Data members = Data::Parse(json);
    // Text that is not a JSON object is only logged; no listener gets an answer.
    if (!members.IsMap()) return Log::Info("NOT KNOWN PURCHASE");
    PurchaseJSON purchase;
    ReadRecord(purchase, members);
    // The one answer of this class that carries a token, which InAppBackend requires for a grant.
    onPurchaseComplete({purchase.sku, purchase.purchaseToken, PurchaseResponseCode::Success});
}

// The empty token makes InAppBackend report a failure, whatever the code says.
void QzInAppPurchase::Refused(const char* message, Id productId, PurchaseResponseCode code) {
    Log::Info("{}", message);
    onPurchaseComplete({productId, "", code});
}

void QzInAppPurchaseAndroid::updateProductList(Id consumable, Id nonConsumable) {
    Log::Info("CONSUMABLE: {}", consumable);
    Log::Info("NON CONSUMABLE: {}", nonConsumable);
}

void QzInAppPurchaseAndroid::consumePurchase(const std::string&) {
#ifndef __ANDROID__
    Log::Info("CONSUME PURCHASE ");
#endif
}
