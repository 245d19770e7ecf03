#pragma once
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/ui/ScrollView.h"
#include "game/events/common/EventPanel.h"
#include "game/events/common/PrizeDisplay.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/shared/format/Countdown.h"

/// A floe of the way.
class IceItem : public engine::Component {
    FIELDS(IceItem, engine::Component, iceTransform, animator, carStopPos, iceStopPos)
public:
    engine::Ref<engine::Object> iceTransform;
    engine::Ref<engine::Animator> animator;  // drifts, and lets the ice sink
    engine::Ref<engine::Object> carStopPos;
    engine::Ref<engine::Object> iceStopPos;  // where it drifts to
};

/// The way over the ice: the player's car stands on the floe of the last level won, and those behind it are gone.
/// Opened with true it shows the latest step.
class PolarSurvivalPanel : public EventPanel {
    FIELDS(PolarSurvivalPanel, EventPanel, guideBtn, iceItems, countdownText, playerCountText, potText, fill, playerCar,
           scrollRect, scrollStopPosList, rewardPanel, continueBtn, dropAnim, failure, help, offset, ShowHelp)
public:
    engine::Ref<engine::Button> guideBtn;
    std::vector<engine::Ref<IceItem>> iceItems;
    engine::Ref<Countdown> countdownText;
    engine::Ref<engine::Label> playerCountText, potText;
    engine::Ref<engine::Image> fill;
    engine::Ref<engine::Skeleton> playerCar;
    engine::Ref<engine::ScrollView> scrollRect;
    std::vector<engine::Ref<engine::Object>> scrollStopPosList;  // the window's left edge, for each floe
    engine::Ref<RacingTimeRewardPanel> rewardPanel;
    engine::Ref<engine::Object> continueBtn;
    engine::Ref<engine::Animator> dropAnim;     // others who fall into the water
    engine::Ref<engine::Object> failure, help;  // say that the round is lost, and how one is won
    float offset = 0.008f;                      // an empty bar shows that much

    /// This panel while there is a round, or else the one that starts it.
    static void OpenAsItStands();

    void OnInit(const PanelData& userData) override;
    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    void ShowHelp(bool shown);
    PanelData SampleData() override;

private:
    void Show(const PolarSurvivalEventInfo& info, size_t floe);
    float ScrollStop(size_t floe) const;
    engine::Routine Step(size_t from, std::vector<Reward> share);
    engine::Routine Sink(size_t floe);
    void ShowShare(const std::vector<Reward>& share);

    engine::Tween seq_;
};
