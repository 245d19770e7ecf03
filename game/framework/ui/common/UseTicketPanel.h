#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/ui/PanelBase.h"

/// Offers an ad ticket in place of a video. Whoever declines watches the video.
class UseTicketPanel : public CommonPopupPanelBase {
    FIELDS(UseTicketPanel, CommonPopupPanelBase, ticketNum, yesButton, noButton)

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void Close() override;
    void OnClickCloseBtn() override;  // declines, too
    PanelData SampleData() override {
        return AdsRewardData{AdsRewardType::Shop, [] {}};
    }

    engine::Ref<engine::Label> ticketNum;
    engine::Ref<engine::Button> yesButton, noButton;

private:
    void UseTicket();

    AdsRewardData asked;
};
