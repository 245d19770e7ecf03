#include "game/store/shop/PassView.h"

#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/shared/QzUtil.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(PassView)

namespace {

struct Panels {
    UIType offer, own;
    const char* report;
};
const Panels& PanelsOf(IAPItemIndex pass) {
    static constexpr Panels panels[] = {{UIType::BattlePassPurchasePopUp, UIType::BattlePassPanel, ""},
                                        {UIType::WeekPurchasePopUp, UIType::WeeklyBonusPanel, "weekly1"},
                                        {UIType::MonthPurchasePopUp, UIType::MonthBonusPanel, "month1"}};
    return panels[int(pass) - 1];
}

}  // namespace

bool PassView::NeedShowItemView() const {
    const Pass* behind = Pass::Of(pass);
    return behind && behind->IsUnlock() && (behind->CanBuy() || (behind->IsRunning() && !isOfferOnly));
}

void PassView::Refresh() {
    const Pass* behind = Pass::Of(pass);
    if (!behind) return;
    word->SetKey(behind->IsRunning() ? "OpenPass" : "Activate");
    const int64_t left = behind->GetRemainTime();
    if (!timeLeft) return;
    timeLeft->GetObject().Parent()->SetActive(left > 0);
    if (left > 0) timeLeft->Run(Clock::Now() + left);
}

void PassView::Open() {
    const bool isOffer = !Pass::Of(pass)->IsRunning();
    const Panels& panels = PanelsOf(pass);
    GameModule::ShopManager->UnSetRedDot(pass);
    if (isOffer && *panels.report) ProductAnalyticsTrack::IndependentEventRecord(panels.report);
    GameModule::UI->OpenPanel(isOffer ? panels.offer : panels.own);
}
