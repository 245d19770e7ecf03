#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/shared/format/TimeLeftUI.h"

/// What to collect, how far that has come, and what it brings: on the home screen and on every panel of the quests.
class QuestView : public engine::Component {
    FIELDS(QuestView, engine::Component, targetImg, rewardImg, progressSlider, progressText, progressTotalText,
           progressTrans, timeLeft)
    engine::Ref<engine::Image> targetImg, rewardImg;
    engine::Ref<engine::Slider> progressSlider;
    engine::Ref<engine::Label> progressText;
    engine::Ref<engine::Label> progressTotalText;  // after its slash, on one parent; without it the other says both
    engine::Ref<engine::Object> progressTrans;     // swells while the bar grows; only where it does
    engine::Ref<TimeLeftUI> timeLeft;              // may be missing

    void RefreshAll();
    void RefreshSlider();
    void RefreshTime();
    void RefreshImg();
    /// As things stood when rewards were last paid.
    void ShowLastProgress();
    /// Lets the bar grow from there, through the finished quests `ids` to a part of the present one, and has them paid.
    void AppendGrowth(engine::Tween& sequence, float curProgress, const std::vector<int32_t>& ids);

    void Update() override { RefreshTime(); }

private:
    void ShowProgress(float count, int total);
};
