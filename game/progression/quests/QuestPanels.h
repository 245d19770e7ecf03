#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/garage/MainEntryButtons.h"
#include "game/progression/TipBubble.h"
#include "game/shared/format/Countdown.h"

/// What to collect, how far that has come, and what it brings: on the home screen and on every panel of the quests.
class QuestView : public engine::Component {
    FIELDS(QuestView, engine::Component, targetImg, rewardImg, progress, progressText, timeLeft)
public:
    engine::Ref<engine::Image> targetImg, rewardImg;
    engine::Ref<engine::Slider> progress;
    engine::Ref<engine::Label> progressText;
    engine::Ref<Countdown> timeLeft;  // may be missing

    void Refresh();
    void ShowProgress(float count, int total);
    void OnEnable() override;
};

/// The way into the quests on the home screen.
class QuestProgressPanel : public MainEntryBtnBase {
    FIELDS(QuestProgressPanel, MainEntryBtnBase)
public:
    void Refresh() override;
    void OnClick() override;
};

/// After a won level: what it brought flies into the quest, which grows, and through all those that are finished.
class GameEndQuestProgressPanel : public CommonPanelBase {
    FIELDS(GameEndQuestProgressPanel, CommonPanelBase, view, bar, targetCollect, collectImg, targetNum, done)
    engine::Ref<QuestView> view;
    engine::Ref<engine::Object> bar;  // swells while it grows
    engine::Ref<engine::Object> targetCollect;
    engine::Ref<engine::Image> collectImg;
    engine::Ref<engine::Label> targetNum;
    engine::Ref<engine::Object> done;  // appears whenever a quest is finished

    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    PanelData SampleData() override;

private:
    engine::Routine Play();
    engine::Routine Grow(int from, int to, int total);
    engine::Vec2 start_{0};
};

/// Introduces a group of quests. However it is closed, the group begins.
class QuestTipsPanel : public CommonPopupPanelBase {
    FIELDS(QuestTipsPanel, CommonPopupPanelBase, descText, startBtn)
    engine::Ref<engine::Label> descText;
    engine::Ref<engine::Button> startBtn;

    void Open(const PanelData& userData) override;
    void OnClose() override;
};

/// All quests of the group.
class QuestPanel : public CommonPopupPanelBase {
    FIELDS(QuestPanel, CommonPopupPanelBase, scroll, tipBubble)
    engine::Ref<engine::Object> scroll;  // the list, with its OnScrollStart
    engine::Ref<TipBubble> tipBubble;

    void Open(const PanelData& userData) override;
};

class QuestItem : public engine::Component, public IListItem {
    FIELDS(QuestItem, engine::Component, rewardBackImg, rewardIcon, rewardCountBack, rewardCountText, numBackImg,
           numText, lockIcon, check, ShowReward)
public:
    engine::Ref<engine::Image> rewardBackImg, rewardIcon, rewardCountBack, numBackImg;
    engine::Ref<engine::Label> rewardCountText, numText;
    engine::Ref<engine::Object> lockIcon, check;

    void RefreshItem(int index) override;
    void ShowReward();

private:
    int rewardId = -1;
};
