#pragma once
#include "engine/ui/Image.h"
#include "game/events/common/EventPanel.h"
#include "game/events/common/PrizeDisplay.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/format/Countdown.h"

/// Offers a race, or names the level at which the next one opens.
class RacingTimeStartPanel : public CommonPopupPanelBase {
    FIELDS(RacingTimeStartPanel, CommonPopupPanelBase, startBtn, lockedGo, unlockLevelText, StartRace)
public:
    engine::Ref<engine::Button> startBtn;
    engine::Ref<engine::Object> lockedGo;
    engine::Ref<engine::Label> unlockLevelText;

    void Open(const PanelData& userData) override;
    void StartRace();
    PanelData SampleData() override { return StartPanelParam{true, 16}; }

private:
    std::vector<std::string> avatars;
};

/// A racer on its lane: the car drives to where the racer has come.
class PlayerView : public engine::Component {
    FIELDS(PlayerView, engine::Component, avatar, nameText, currentProgress, car, carPicture)
public:
    engine::Ref<engine::Image> avatar, carPicture;
    engine::Ref<engine::Label> nameText, currentProgress;
    engine::Ref<engine::Object> car;

    /// `part` of the way, along a track of that length.
    void Init(const AiPlayerData& racer, float part, float distance, int startLevel);
};

/// A box with the prize of a place. A tap shows what is in it.
class PlaceAwardView : public engine::Component {
    FIELDS(PlaceAwardView, engine::Component, rewardContainer, reward, Toggle)
public:
    engine::Ref<engine::Object> rewardContainer;
    engine::Ref<RewardItemView> reward;  // the template

    void Init(const std::vector<int>& rewardIds);
    void Toggle();
    void CloseRewardList() { rewardContainer->SetActive(false); }

private:
    ComponentPool rewardViews;
};

/// The race: everybody's car on its way, and the prizes beside those who lead.
class RacingTimeGamePanel : public EventPanel {
    FIELDS(RacingTimeGamePanel, EventPanel, racer, path, placeAwards, currentLevelText, countdownText,
           racingTimeRewardPanel, guideBtn, CloseRewardLists)
public:
    engine::Ref<PlayerView> racer;     // the template of a lane
    engine::Ref<engine::Object> path;  // as wide as the cars drive
    std::vector<engine::Ref<PlaceAwardView>> placeAwards;
    engine::Ref<engine::Label> currentLevelText;
    engine::Ref<Countdown> countdownText;
    engine::Ref<RacingTimeRewardPanel> racingTimeRewardPanel;
    engine::Ref<engine::Button> guideBtn;

    void OnOpen(const PanelData& userData) override;
    void CloseRewardLists();
    PanelData SampleData() override;

private:
    ComponentPool racers;
};

/// The places of a running race, beside the window before a level.
class RacingTimeGameSidebar : public engine::Component {
    FIELDS(RacingTimeGameSidebar, engine::Component, row, countdownText, window, yieldsTo)
public:
    engine::Ref<engine::Object> row;  // the template
    engine::Ref<Countdown> countdownText;
    engine::Ref<engine::Object> window, yieldsTo;  // something else may need its place

    void OnEnable() override;
    void Update() override { window->SetActive(!yieldsTo || !yieldsTo->IsActiveSelf()); }

private:
    ComponentPool rows;
};
