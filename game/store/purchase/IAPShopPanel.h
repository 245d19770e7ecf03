#pragma once
#include "game/framework/ui/PanelBase.h"
#include "game/store/shop/OfferView.h"

/// The shop that opens when coins are short: coins and the best pack at first, all packs on the second page. For
/// players without offers for money it has a page of its own, where everything costs a video.
class IAPShopPanel : public CommonPanelBase {
    FIELDS(IAPShopPanel, CommonPanelBase, firstPage, secondPage, starter, insteadOfStarter, OpenSecondPage, Leave)
public:
    engine::Ref<engine::Object> firstPage, secondPage;
    engine::Ref<OfferView> starter, insteadOfStarter;  // on the first page; one of them is shown

    void OpenFirstPage() { Open(firstPage); }
    void OpenSecondPage() { Open(secondPage); }
    void Leave();  // the second page, or the shop

    void OnInit(const PanelData&) override { starter->bought.Add(this, &IAPShopPanel::OpenFirstPage); }
    void OnOpen(const PanelData&) override;
    void OnClose() override;
    void OnGoBack() override { Leave(); }

private:
    void Open(const engine::Ref<engine::Object>& page);
};
