#pragma once
#include "engine/ui/Button.h"
#include "game/framework/event/EventManager.h"
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/progression/quests/QuestView.h"
#include "game/progression/TipBubble.h"

/// A row of the quests was tapped.
struct QuestItemEventArgs : EventArgs<QuestItemEventArgs> {
    QuestItemEventArgs(int rewardId = 0, engine::Vec3 pos = engine::Vec3(0)) : RewardId(rewardId), Pos(pos) {}
    int RewardId;
    engine::Vec3 Pos;
};

/// All quests of the group.
class QuestPanel : public CommonPopupPanelBase {
    FIELDS(QuestPanel, CommonPopupPanelBase, view, scrollStart, tipBubble)
    engine::Ref<QuestView> view;
    engine::Ref<OnScrollStart> scrollStart;  // stands on the list
    engine::Ref<TipBubble> tipBubble;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;

private:
    void OnChanged();
    void OnQuestItemClickEvent(QuestItemEventArgs& e);
};

/// One quest of the list.
class QuestItem : public engine::Component, public IListItem {
    FIELDS(QuestItem, engine::Component, rewardBackImg, rewardIcon, rewardCountBack, rewardCountText, lockIcon,
           numBackImg, numText, checkArray, rewardBackSprArray, numBackSprArray, rewardCountBackSprArray, stateTrans,
           rewardButton)
    enum class State { Complete, Unlock, Lock };

    engine::Ref<engine::Image> rewardBackImg, rewardIcon, rewardCountBack, numBackImg;
    engine::Ref<engine::Label> rewardCountText, numText;
    engine::Ref<engine::Object> lockIcon, stateTrans;
    std::vector<engine::Ref<engine::Object>> checkArray;
    std::array<engine::Ref<engine::Sprite>, 3> rewardBackSprArray;                        // by state
    std::array<engine::Ref<engine::Sprite>, 2> numBackSprArray, rewardCountBackSprArray;  // the second while locked
    engine::Ref<engine::Button> rewardButton;
    State state = State::Lock;
    int rewardId = -1;

    void RefreshItem(int index) override;
    void Awake() override;

private:
    void SetState(int index);
};
