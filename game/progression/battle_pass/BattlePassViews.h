#pragma once
#include "engine/ui/Button.h"
#include "game/progression/RewardList.h"

/// A tier: its number, and what it brings to everybody and to owners of the pass.
class BattlePassTierView : public engine::Component {
    FIELDS(BattlePassTierView, engine::Component, levelNumText, unLocklevelNumBg, way, premiumLockIcon, freeRewardPanel,
           premiumRewardPanel, freeTimeRewardIcon, freeRewardIcon, premiumRewardIcon, freeRewardNumText, premiumNumText,
           freeRemindIcon, premiumRemindIcon, freeOverlay, premiumOverlay, freeCheckmarkIcon, premiumCheckmarkIcon,
           freeTipsIcon, premiumTipsIcon, freeBgFx, premiumBgFx, freeUIPsUnClock, premiumUIPsUnClock, freeClaimFx,
           premiumClaimFx, OnButtonClick)
    using View = engine::Ref<engine::Object>;
    engine::Ref<engine::Label> levelNumText;
    View unLocklevelNumBg, way;  // seen once it is reached
    View premiumLockIcon;
    int tierIndex = 0;

    // --- its two cells ---
    View freeRewardPanel, premiumRewardPanel;
    engine::Ref<engine::Image> freeTimeRewardIcon, premiumRewardIcon;
    engine::Ref<engine::Image> freeRewardIcon;  // what rises when the free reward is taken
    engine::Ref<engine::Label> freeRewardNumText, premiumNumText;
    View freeRemindIcon, premiumRemindIcon;                                     // it holds several things
    View freeOverlay, premiumOverlay, freeCheckmarkIcon, premiumCheckmarkIcon;  // it was taken
    View freeTipsIcon, premiumTipsIcon;                                         // it can be taken,
    View freeBgFx, premiumBgFx, freeUIPsUnClock, premiumUIPsUnClock;            // and shines and glitters then
    View freeClaimFx, premiumClaimFx;                                           // while its reward rises

    void Refresh();
    /// Takes a reward, or tells what it holds.
    void OnButtonClick(bool isFree);
    void PopupReward(const RewardList& reward, bool isFree);

private:
    void RefreshFreeCell(bool isClaimed);
    void RefreshPremiumCell(bool isClaimed);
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

    // --- the game itself calls none of these ---
    void SetIcon(const engine::Ref<engine::Sprite>& sprite);
};
