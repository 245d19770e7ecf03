#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/events/common/EventPanel.h"
#include "game/events/common/PrizeDisplay.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/format/Countdown.h"

/// Offers a round, or names the level at which the next one opens.
class PolarSurvivalStartPanel : public CommonPopupPanelBase {
    FIELDS(PolarSurvivalStartPanel, CommonPopupPanelBase, startBtn, lockedGo, unlockLevelText, StartRound)
public:
    engine::Ref<engine::Button> startBtn;
    engine::Ref<engine::Object> lockedGo;
    engine::Ref<engine::Label> unlockLevelText;

    void Open(const PanelData& userData) override;
    void StartRound();
    PanelData SampleData() override { return StartPanelParam{true, 22}; }
};

/// The way over the ice: the player's car stands on the floe of the last level won, and those behind it are gone.
/// Opened with true it shows the latest step.
class PolarSurvivalPanel : public EventPanel {
    FIELDS(PolarSurvivalPanel, EventPanel, iceItem, playerCar, playerCountText, countdownText, fill, scroll, dropAnim,
           fallen1, fallen2, rewardPanel, continueBtn, guideBtn)
public:
    engine::Ref<engine::Animator> iceItem;  // the template of a floe
    engine::Ref<engine::Animator> playerCar;
    engine::Ref<engine::Label> playerCountText;
    engine::Ref<Countdown> countdownText;
    engine::Ref<engine::Image> fill;
    engine::Ref<engine::ScrollView> scroll;
    engine::Ref<engine::Animator> dropAnim;       // others who fall into the water
    engine::Ref<engine::Image> fallen1, fallen2;  // their pictures
    engine::Ref<RacingTimeRewardPanel> rewardPanel;
    engine::Ref<engine::Object> continueBtn;
    engine::Ref<engine::Button> guideBtn;

    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    PanelData SampleData() override;

private:
    void Place(int floe);
    engine::Routine Step(int from);
    void Settle();

    ComponentPool floes;
    std::vector<engine::Ref<engine::Animator>> iceItems;
};
