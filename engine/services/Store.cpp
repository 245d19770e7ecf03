#include "engine/services/Store.h"

namespace engine {
namespace {
constexpr float kInitializeLimit = 20;
constexpr float kBuyLimit = 300;  // the player may have to look for a credit card
}  // namespace

void Store::Initialize(std::string_view environment, std::vector<Product> catalogue, StoreListener* listener) {
    catalogue_ = std::move(catalogue);
    listener_ = listener;
    isInitializing_ = true;
    After(kInitializeLimit, [this, number = ++limit_] {
        if (limit_ == number) ReportInitialized(false);
    });
    StartInitializing(environment);
}

void Store::Forget(StoreListener* listener) {
    if (listener_ == listener) listener_ = nullptr;
}

void Store::ReportInitialized(bool success) {
    isInitialized_ |= success;
    ++limit_;
    if (!isInitializing_ || !listener_) return;
    isInitializing_ = !success;  // an answer that comes after the time limit counts, too
    success ? listener_->OnInitialized() : listener_->OnInitializeFailed();
}

bool Store::Buy(std::string_view productId) {
    const Product* product = Find(productId);
    if (!isInitialized_ || !product || buying_ != 0) return false;
    buying_ = ++purchases_;
    buyingId_ = product->id;
    After(kBuyLimit, [this, number = buying_, bought = *product] {
        if (buying_ == number) ReportFailure(bought, PurchaseFailure::NoAnswer);
    });
    StartBuying(*product);
    return true;
}

const Product* Store::Find(std::string_view productId) const {
    const auto found = std::find_if(catalogue_.begin(), catalogue_.end(),
                                    [&](const Product& product) { return product.id == productId; });
    return found == catalogue_.end() ? nullptr : &*found;
}

bool Store::ReportPurchase(const Purchase& purchase) {
    if (purchase.product.id == buyingId_) buying_ = 0;
    return listener_ && listener_->ProcessPurchase(purchase);
}

void Store::ReportFailure(const Product& product, PurchaseFailure failure) {
    if (product.id == buyingId_) buying_ = 0;
    if (listener_) listener_->OnPurchaseFailed(product, failure);
}

}  // namespace engine
