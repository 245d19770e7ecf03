#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/progression/TipBubble.h"

/// The leaderboard, from the player's own place on.
class LeaderboardPanel : public CommonPopupPanelBase {
    FIELDS(LeaderboardPanel, CommonPopupPanelBase, scroll, tipBubble)
    engine::Ref<engine::Object> scroll;  // the list, with its OnScrollStart
    engine::Ref<TipBubble> tipBubble;

    void Open(const PanelData& userData) override;
    PanelData SampleData() override;
};

class LeaderboardItem : public engine::Component, public IListItem {
    FIELDS(LeaderboardItem, engine::Component, rankText, nameText, scoreText, rankImg, backImg, headImg, rewardImg,
           rewardBtn, ShowReward)
public:
    engine::Ref<engine::Label> rankText, nameText, scoreText;
    engine::Ref<engine::Image> rankImg, backImg, headImg, rewardImg;
    engine::Ref<engine::Object> rewardBtn;

    void RefreshItem(int index) override;
    void ShowReward();

private:
    int rewardId = -1;
};
