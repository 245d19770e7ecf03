#pragma once
#include "engine/animation/Skeleton.h"
#include "game/events/common/EventPanel.h"
#include "game/events/common/PrizeDisplay.h"
#include "game/events/racing/RacingTimeGameConfig.h"
#include "game/shared/format/Countdown.h"

struct AvatarWidget {
    FIELDS(AvatarWidget, engine::Record, avatar, nameText)
    engine::Ref<engine::Image> avatar;
    engine::Ref<engine::Label> nameText;
};

/// A racer on its lane: the car drives to where the racer has come.
class PlayerView : public engine::Component {
    FIELDS(PlayerView, engine::Component, isAiPlayer, avatarWidget, car, currentProgress)
public:
    bool isAiPlayer = true;
    AvatarWidget avatarWidget;
    engine::Ref<engine::Skeleton> car;
    engine::Ref<engine::Label> currentProgress;  // the level that it has reached

    /// On a track that begins at `startPos` and is `distance` long.
    void Init(const AiPlayerData& racer, float distance, int startLevel, float startPos);

private:
    engine::Tween driving_;
};

/// A box with the prize of a place. A tap shows what is in it.
class PlaceAwardView : public engine::Component {
    FIELDS(PlaceAwardView, engine::Component, boxBtn, rewardContainer, reward)
public:
    engine::Ref<engine::Button> boxBtn;
    engine::Ref<engine::Object> rewardContainer;
    engine::Ref<RewardItemView> reward;  // the template

    void Init(const std::vector<int>& rewardIds);
    void ShowRewardList() { rewardContainer->SetActive(true); }
    void CloseRewardList() { rewardContainer->SetActive(false); }

private:
    ComponentPool rewardViews_;
};

/// The race: everybody's car on its way, and the prizes beside those who lead. It is opened with the passed stages.
class RacingTimeGamePanel : public EventPanel {
    FIELDS(RacingTimeGamePanel, EventPanel, guideBtn, aiPlayers, path, placeAwards, currentLevelText1,
           currentLevelText2, rewardPosList, countdownText, maskBtn, racingTimeRewardPanel)
public:
    engine::Ref<engine::Button> guideBtn;
    std::vector<engine::Ref<PlayerView>> aiPlayers;  // the player's first
    engine::Ref<engine::Object> path;                // as wide as the cars drive
    std::vector<engine::Ref<PlaceAwardView>> placeAwards;
    engine::Ref<engine::Label> currentLevelText1, currentLevelText2;
    std::vector<engine::Ref<engine::Object>> rewardPosList;  // where a box stands beside each racer
    engine::Ref<Countdown> countdownText;
    engine::Ref<engine::Button> maskBtn;  // closes the boxes
    engine::Ref<RacingTimeRewardPanel> racingTimeRewardPanel;
    engine::Event<> OnClickBtn;

    void OnInit(const PanelData& userData) override;
    void OnOpen(const PanelData& userData) override;
    void ShowRankReward(int place);
    PanelData SampleData() override;

private:
    /// All that it shows.
    struct Standing {
        std::vector<std::vector<int>> prizes;
        std::vector<AiPlayerData> racers;
        int startLevel = 0, level = 0;
        int64_t endTime = 0;
    };
    void Show(const Standing& standing);
    engine::Routine PayPrize();

    float startPos_ = 0;
};
