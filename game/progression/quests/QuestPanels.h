#pragma once
#include "engine/ui/Button.h"
#include "game/framework/event/EventManager.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/garage/MainEntryButtons.h"
#include "game/progression/quests/QuestView.h"
#include "game/progression/TipBubble.h"
#include "game/store/TipPopup.h"

/// A row of the quests was tapped.
struct QuestItemEventArgs : EventArgs<QuestItemEventArgs> {
    QuestItemEventArgs(int rewardId = 0, engine::Vec3 pos = engine::Vec3(0)) : RewardId(rewardId), Pos(pos) {}
    int RewardId;
    engine::Vec3 Pos;
};

/// The way into the quests on the home screen. It also pays quests whose panel the player never saw.
class QuestProgressPanel : public MainEntryBtnBase {
    FIELDS(QuestProgressPanel, MainEntryBtnBase, view)
    engine::Ref<QuestView> view;

    void RefreshAll();
    /// The bar grows to a part of the present quest, through the finished ones `ids`, which are paid at its end.
    engine::Tween PlayAnim(float curProgress, const std::vector<int32_t>& ids);

    void Refresh() override;
    void OnClick() override;
    void Awake() override;
    void Update() override;

private:
    engine::Tween growing_;
};

/// After a won level: what it brought flies into the quest, which grows, and through all those that are finished.
class GameEndQuestProgressPanel : public CommonPanelBase {
    FIELDS(GameEndQuestProgressPanel, CommonPanelBase, view, button, targetCollect, collectImg, targetNum)
    engine::Ref<QuestView> view;
    engine::Ref<engine::Button> button;  // closes it once the rewards are paid
    engine::Ref<engine::Object> targetCollect;
    engine::Ref<engine::Image> collectImg;
    engine::Ref<engine::Label> targetNum;

    engine::Tween PlayAnim(float curProgress, const std::vector<int32_t>& ids);

    void OnInit(const PanelData&) override { start_ = targetCollect->AnchoredPosition(); }
    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    PanelData SampleData() override;

private:
    engine::Vec2 start_{0};
    engine::Tween playing_;
};

/// Introduces a group of quests. However it is closed, the group begins.
class QuestTipsPanel : public TipPopup {
    FIELDS(QuestTipsPanel, TipPopup, view, descText, startBtn)
    engine::Ref<QuestView> view;
    engine::Ref<engine::Label> descText;
    engine::Ref<engine::Button> startBtn;

    void OnClickPlayBtn() { ClosePanel(); }

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnClose() override;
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
    void OnQuestItemClickEvent(QuestItemEventArgs& e);
};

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
