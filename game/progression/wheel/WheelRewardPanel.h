#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/framework/ui/PanelBase.h"
#include "game/persistence/economy/RewardItemView.h"

/// What the wheel may bring, in the order of its slots; the weight says how often.
struct WheelRewardData {
    FIELDS(WheelRewardData, engine::Record, weight, rewardId)
    int weight = 1;
    int rewardId = 0;
};
struct WheelRewardConfig : engine::Asset {
    FIELDS(WheelRewardConfig, engine::Record, rewardDataList)
    std::vector<WheelRewardData> rewardDataList;

    /// Draws a slot by the weights; `number` lies between 0 and their sum.
    int SlotOf(int number) const;
    int GetRandomIndex() const;
};

/// A wheel of prizes that turns for a video, so many times a day.
class WheelRewardPanel : public ScalePopupPanelBase {
    FIELDS(WheelRewardPanel, ScalePopupPanelBase, slots, drawBtn, fillbar, progressText, wheelBody, turnNum,
           maxTurnCount, OnClickDrawBtn)
    std::vector<engine::Ref<RewardItemView>> slots;
    engine::Ref<engine::Button> drawBtn;
    engine::Ref<engine::Slider> fillbar;
    engine::Ref<engine::Label> progressText;
    engine::Ref<engine::Object> wheelBody;
    int turnNum = 5;  // whole turns of a spin
    int maxTurnCount = 10;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnClickCloseBtn() override;
    void OnClickDrawBtn();

private:
    void Draw();
    void ShowTurns();
    int remainTurnCount = 0;
    bool isSpinning = false;
};
