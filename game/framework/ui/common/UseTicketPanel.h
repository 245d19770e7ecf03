#pragma once
#include "engine/ui/Label.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/ui/PanelBase.h"

/// Offers an ad ticket in place of a video. Whoever declines watches the video.
class UseTicketPanel : public CommonPopupPanelBase {
    FIELDS(UseTicketPanel, CommonPopupPanelBase, ticketNum, Yes)

    void Open(const PanelData& userData) override;
    void Close() override;
    void Yes();
    void OnClickCloseBtn() override;  // also the "no" button
    PanelData SampleData() override {
        return AdsRewardData{AdsRewardType::Shop, [] {}};
    }

    engine::Ref<engine::Label> ticketNum;

private:
    AdsRewardData asked;
};
