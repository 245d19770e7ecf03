#pragma once
#include "engine/ui/Button.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "game/progression/TipBubble.h"

/// One offer of the chain. Only the first can be taken; the others are locked.
class SpecialSaleRewardItem : public engine::Component {
    FIELDS(SpecialSaleRewardItem, engine::Component, backgroundImage, lockIcon, actionBtn, buttonText, arrowIcon,
           reward, rewardContainer1, rewardContainer2, rewardContainer3)
public:
    /// What its panel tells it.
    struct Setup {
        SpecialSaleRewardConfig config;
        int displayIndex = 0;
        bool isFirst = false, isLast = false;
        engine::Delegate<> onClaimClick, onBuyClick;
        engine::Ref<TipBubble> tipBubbleTemplate;
        engine::Delegate<SpecialSaleRewardItem&> onBubbleShow;
        engine::Delegate<> onBubbleHide;  // its bubble has gone with it
    };

    engine::Ref<engine::Image> backgroundImage;
    engine::Ref<engine::Object> lockIcon, arrowIcon;
    engine::Ref<engine::Button> actionBtn;
    engine::Ref<engine::Label> buttonText;
    engine::Ref<RewardItemView> reward;  // the template
    /// The row of one or two rewards, and the upper and lower row of more.
    engine::Ref<engine::Object> rewardContainer1, rewardContainer2, rewardContainer3;

    void SetData(Setup setup);
    void RefreshUI();
    void OnClaimButtonClick();
    void OnBuyButtonClick();
    /// Tells what a package holds.
    void ShowTipBubble(int packageId, const engine::Object& icon);
    void HideTipBubble();

    void OnDestroy() override;

private:
    void UpdateBackground();
    void DisplayRewardIcons();

    Setup setup_;
    ComponentPool icons_;
    engine::Ref<TipBubble> tipBubble_;
};
