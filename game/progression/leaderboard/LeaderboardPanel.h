/*
 * Ties the ranking panel to its rows by an event: a tapped row tells which reward to explain and
 * where, and the panel opens the bubble. Rows are reused for other indexes, so RefreshItem has to
 * set everything that a row shows, shown or hidden, and not rely on what was there before. It also
 * leaves the reward id behind for the next tap.
 */
#pragma once
#include "engine/ui/Button.h"
#include "game/framework/event/EventManager.h"
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/progression/TipBubble.h"

namespace engine {
class RecyclingList;
}

/// The reward of a place was tapped.
struct RankItemEventArgs : EventArgs<RankItemEventArgs> {
    RankItemEventArgs(int rewardId = 0, engine::Vec3 pos = engine::Vec3(0)) : RewardId(rewardId), Pos(pos) {}
    int RewardId;
    engine::Vec3 Pos;
};

/// The leaderboard, from the player's own place on.
class LeaderboardPanel : public CommonPopupPanelBase {
    FIELDS(LeaderboardPanel, CommonPopupPanelBase, scrollStart, tipBubble)
    engine::Ref<OnScrollStart> scrollStart;  // stands on the list
    engine::Ref<TipBubble> tipBubble;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    PanelData SampleData() override;

private:
    void OnRankItemClickEvent(RankItemEventArgs& e);
    void ScrollToPlayer(const engine::Ref<engine::RecyclingList>& list);
};

class LeaderboardItem : public engine::Component, public IListItem {
    FIELDS(LeaderboardItem, engine::Component, rankText, nameText, scoreText, rankImg, backImg, headImg, rewardImg,
           rewardBtn, rankSprArray, backSprArray)
    engine::Ref<engine::Label> rankText, nameText, scoreText;
    engine::Ref<engine::Image> rankImg, backImg, headImg, rewardImg;
    engine::Ref<engine::Button> rewardBtn;
    // By row index, so the first sprite belongs to place 1.
    std::array<engine::Ref<engine::Sprite>, 3> rankSprArray;
    std::array<engine::Ref<engine::Sprite>, 2> backSprArray;  // the second is the player's
    // Set anew at each refresh and read only at the tap, so the event carries the reward of the
    // place shown now; -1 outside the paid places.
    int rewardId = -1;

    void RefreshItem(int index) override;
    void Awake() override;
};
