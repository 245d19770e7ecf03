#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/ui/PanelBase.h"
#include "game/shared/QzUtil.h"
#include "game/store/legacy/CurrencyPurchaseDialog.h"

using namespace engine;

/// Stands beside the player's coins and leads to where there are more.
class CurrencyShowButton : public Component {
    FIELDS(CurrencyShowButton, Component, plus, OnClick)
public:
    Ref<Object> plus;

    void OnClick() {
        CurrencyPurchaseDialog::OpenCoinStore();
        if (!CurrencyPurchaseDialog::IsTheCoinStore()) ProductAnalyticsTrack::IndependentEventRecord("addcoins1");
    }

    /// The older store is a screen of the stack. Over a panel it would leave the back key to that panel, and bring the
    /// garage into a level when it closes.
    void OnEnable() override {
        if (GetInParents<PanelBase>()) QzUtil::SetActive(plus, !CurrencyPurchaseDialog::IsTheCoinStore());
    }
};
REGISTER(CurrencyShowButton)
