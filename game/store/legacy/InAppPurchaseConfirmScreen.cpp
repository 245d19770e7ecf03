/*
 * Shows one product's card and either celebrates it at once or first asks InAppBackend to buy it.
 * Show stores the arguments and pushes the screen; OnEnable then listens and starts the flow. A
 * success sets updateAnimation, which Update steps until the celebration hides the screen, while a
 * failure hides it directly.
 */
#include "game/store/legacy/InAppPurchaseConfirmScreen.h"

#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;
using QzMatch3::NavigationManager;

REGISTER(InAppPurchaseConfirmScreen)

void InAppPurchaseConfirmScreen::Show(PurchaseArguments arguments) {
    if (arguments.isProductBought && isShowSuspended) return suspendedArguments.push_back(std::move(arguments));
    // A product that is still to be bought gets here even during a suspension, ends it and drops
    // those waiting.
    suspendedArguments.clear();
    isShowSuspended = false;
    purchaseArguments = std::move(arguments);
    NavigationManager::instance()->Push(Ref<Component>(this));
}

void InAppPurchaseConfirmScreen::ResumeShow() {
    isShowSuspended = false;
    // With A and then B waiting, only B is shown. Show takes its argument by value, so clearing
    // the list there does not harm it.
    if (!suspendedArguments.empty()) Show(suspendedArguments.back());
}

void InAppPurchaseConfirmScreen::Hide() { NavigationManager::instance()->Pop(true); }

void InAppPurchaseConfirmScreen::OnEnable() {
    // Listening comes first because Init may call PurchaseItem, which answers an unknown id before
    // it returns.
    InAppBackend::instance()->AddListener(this);
    Init();
}

void InAppPurchaseConfirmScreen::OnDisable() {
    Destroy(confetti_);
    if (!Application::Current().IsQuitting()) InAppBackend::instance()->RemoveListener(this);
}

void InAppPurchaseConfirmScreen::Init() {
    const OffersDB::ProductDefinition& product = purchaseArguments.productToBuy;
    // A routine left from the last showing would make OnPurchase ignore the new answer.
    updateAnimation.reset();
    QzUtil::Hide(widgetsToHide);
    if (product.offer.isNamedOffer()) {
        QzUtil::Show(namedPrefab);
        namedPrefab->Init(product);
    } else {
        QzUtil::Show(notNamedPrefab);
        notNamedPrefab->Init(product);
    }
    confirmState = {};
    loadingStyle.Apply();
    if (purchaseArguments.isProductBought)
        updateAnimation = Celebrate();
    else
        InAppBackend::instance()->PurchaseItem(product.productID);
}

void InAppPurchaseConfirmScreen::Update() {
    if (updateAnimation) updateAnimation->Step();
}

void InAppPurchaseConfirmScreen::OnPurchase(const InAppBackend::PurchaseEventArguments& purchase) {
    if (updateAnimation) return;
    if (!purchase.isSuccess) return Hide();
    // A success for another product is celebrated too, but without the card, which would show the
    // wrong one.
    if (purchase.productId != purchaseArguments.productToBuy.productID) {
        QzUtil::Hide(namedPrefab);
        QzUtil::Hide(notNamedPrefab);
    }
    updateAnimation = Celebrate();
}

Routine InAppPurchaseConfirmScreen::Celebrate() {
    purchaseSuccessStyle.Apply();
    confetti_ = Clone(confettiParticle, Ref<Object>(&GetObject()));
    QzUtil::Show(confetti_);
    QzUtil::Show(successAnimationContainer);
    QzSoundSystem::Play(SFXType::PurchaseSuccess);
    co_await WaitForConfirm(3.5f);
    Hide();
}

Routine InAppPurchaseConfirmScreen::WaitForConfirm(float maxSeconds) {
    confirmState = {.isWaitingForConfirm = true};
    float waited = 0;
    // Zero or less for maxSeconds sets no time limit. The button counts only while
    // isWaitingForConfirm is set, so an earlier press does not cut the celebration short.
    co_await Until([&] {
        waited += Time::Delta();
        return (maxSeconds > 0 && waited > maxSeconds) || confirmState.isConfirmed;
    });
    confirmState = {};
}

void InAppPurchaseConfirmScreen::OnGoBack(NavigationManager&) {
    if (updateAnimation) return;
    Hide();
    QzSoundSystem::Play(SFXType::CancelPress);
}
