#pragma once
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/view/VisualStyleSet.h"
#include "game/store/legacy/CurrencyPurchaseDialogCards.h"

/// Celebrates a purchase of the older store for a moment. Shown for a product that is not bought yet, it asks for it
/// and waits.
class InAppPurchaseConfirmScreen : public QzMatch3::UILayer, public InAppBackend::Listener {
    FIELDS(InAppPurchaseConfirmScreen, QzMatch3::UILayer, confettiParticle, successAnimationContainer, widgetsToHide,
           namedPrefab, notNamedPrefab, loadingStyle, purchaseSuccessStyle, ButtonCallback_OnConfirm)
    struct PurchaseArguments {
        OffersDB::ProductDefinition productToBuy;
        bool isProductBought = false;
    };

    engine::Ref<engine::Object> confettiParticle;  // a template
    engine::Ref<engine::Object> successAnimationContainer;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    engine::Ref<CurrencyPurchaseDialogBigPrefab> namedPrefab;
    engine::Ref<CurrencyPurchaseDialogSmallPrefab> notNamedPrefab;
    VisualStyleSet loadingStyle, purchaseSuccessStyle;

    void Show(PurchaseArguments arguments);
    void Hide();
    void ButtonCallback_OnConfirm() { confirmState.isConfirmed |= confirmState.isWaitingForConfirm; }

    void OnGoBack(QzMatch3::NavigationManager&) override;
    void OnPurchase(const InAppBackend::PurchaseEventArguments& purchase) override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

    // --- the game itself calls none of these ---
    /// Bought products wait from here on; `ResumeShow` shows the last of them.
    void SuspendShow() { isShowSuspended = true; }
    void ResumeShow();

private:
    struct ConfirmState {
        bool isWaitingForConfirm = false, isConfirmed = false;
    };
    void Init();
    engine::Routine Celebrate();
    engine::Routine WaitForConfirm(float maxSeconds);

    PurchaseArguments purchaseArguments;
    std::optional<engine::Routine> updateAnimation;
    ConfirmState confirmState;
    bool isShowSuspended = false;
    std::vector<PurchaseArguments> suspendedArguments;
    engine::Ref<engine::Object> confetti_;
};
