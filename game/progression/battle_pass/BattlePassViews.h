#pragma once
#include "engine/ui/Button.h"
#include "game/progression/RewardList.h"

/// One of the two rewards of a tier, as it looks.
class BattlePassCell : public engine::Component {
    FIELDS(BattlePassCell, engine::Component, rewardIcon, numText, remindIcon, overlay, checkmarkIcon, tipsIcon, bgFx,
           claimFx)
    engine::Ref<engine::Image> rewardIcon;
    engine::Ref<engine::Label> numText;
    engine::Ref<engine::Object> remindIcon;              // says that it holds several things
    engine::Ref<engine::Object> overlay, checkmarkIcon;  // it was taken
    engine::Ref<engine::Object> tipsIcon, bgFx;          // it can be taken
    engine::Ref<engine::Object> claimFx;                 // while its reward rises

    void Show(const RewardList& reward, bool isClaimed, bool canClaim);
};

/// A tier: its number, and what it brings to everybody and to owners of the pass.
class BattlePassTierView : public engine::Component {
    FIELDS(BattlePassTierView, engine::Component, levelNumText, unLocklevelNumBg, way, freeRewardPanel,
           premiumRewardPanel, premiumLockIcon, OnButtonClick)
    engine::Ref<engine::Label> levelNumText;
    engine::Ref<engine::Object> unLocklevelNumBg, way;  // seen once it is reached
    engine::Ref<BattlePassCell> freeRewardPanel, premiumRewardPanel;
    engine::Ref<engine::Object> premiumLockIcon;
    int tierIndex = 0;

    void Refresh();
    /// Takes a reward, or tells what it holds.
    void OnButtonClick(bool isFree);
    void PopupReward(const RewardList& reward, bool isFree);
};

/// The bank behind the last tier.
class BattlePassTailItemView : public engine::Component {
    FIELDS(BattlePassTailItemView, engine::Component, panelButton, buyButtonGroup, buyButton, numberGroup, numberText,
           boxIconTransform)
    engine::Ref<engine::Button> panelButton, buyButton;
    engine::Ref<engine::Object> buyButtonGroup, numberGroup, boxIconTransform;
    engine::Ref<engine::Label> numberText;
    int bankCount = 0;

    void Init(bool isOwn, int bankClaimCount);
    void Refresh(bool isOwn, int bankClaimCount);

private:
    void OpenBox();
};

/// A picture of a reward that shows itself once it has one.
class BattlePassRewardItemView : public engine::Component {
    FIELDS(BattlePassRewardItemView, engine::Component, icon)
    engine::Ref<engine::Image> icon;

    void SetIcon(const engine::Ref<engine::Sprite>& sprite);
};
