#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/framework/ui/PanelBase.h"
#include "game/persistence/economy/Reward.h"
#include "game/progression/wheel/RewardSelector.h"

/// What a slot of the wheel brings, and how often.
struct WheelRewardData : IWeight {
    FIELDS(WheelRewardData, engine::Record, weight, rewardId)
    int weight = 1;
    int rewardId = 0;

    int Weight() const override { return weight; }
};

struct WheelRewardConfig : engine::Asset {
    FIELDS(WheelRewardConfig, engine::Record, rewardDataList)
    std::vector<WheelRewardData> rewardDataList;  // in the order of the slots
};

class WheelRewardSlot : public engine::Component {
    FIELDS(WheelRewardSlot, engine::Component, icon, num, background, rareSprite)
    engine::Ref<engine::Image> icon, background;
    engine::Ref<engine::Label> num;
    engine::Ref<engine::Sprite> rareSprite;  // the background of a thousand and more

    void Init(const WheelRewardData& data);
};

/// A wheel of prizes that turns for a video, so many times a day.
class WheelRewardPanel : public ScalePopupPanelBase {
    FIELDS(WheelRewardPanel, ScalePopupPanelBase, slots, drawBtn, fillbar, progressText, wheelBody, won, words, turnNum,
           maxTurnCount, OnClickDrawBtn)
    std::vector<engine::Ref<WheelRewardSlot>> slots;
    engine::Ref<engine::Button> drawBtn;
    engine::Ref<engine::Slider> fillbar;
    engine::Ref<engine::Label> progressText;
    engine::Ref<engine::Object> wheelBody, won;  // won: the light over the field below the pointer
    engine::Ref<engine::Label> words;
    int turnNum = 0;  // whole turns of a spin
    int maxTurnCount = 10;

    /// Whether the next visit brings all turns again.
    static bool IsNewDay();
    void OnClickDrawBtn();
    /// Pays the prize of a slot, and answers it.
    std::vector<Reward> GetReward(int targetIndex);
    void UpdateSpinBtn();

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnClickCloseBtn() override;
    void OnUpdate() override;

private:
    void SpinTheWheel();
    void ShowTurns();

    RewardSelector rewardSelector;
    int remainTurnCount = 10;
    bool isSpinning_ = false;
};
