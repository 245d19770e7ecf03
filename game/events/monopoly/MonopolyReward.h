#pragma once
#include "engine/ui/Button.h"
#include "game/events/monopoly/MonopolyMapData.h"
#include "game/persistence/economy/RewardItemView.h"

/// A row of the list of gifts: locked, to be claimed, or claimed, when it tells of its place.
class MonopolyReward : public engine::Component {
    FIELDS(MonopolyReward, engine::Component, getBtn, showBtn, rewardList, rewardContainer, picture, title, description,
           openHeight, lockClaimSprite, unlockClaimSprite, lockNameSprite, unlockNameSprite, nameTextBg, nameText,
           lockNameTextColor, unlockNameTextColor, coinRewardText, ClaimReward)
public:
    engine::Ref<engine::Button> getBtn, showBtn;
    std::vector<engine::Ref<RewardItemView>> rewardList;  // for all but coins
    engine::Ref<engine::Object> rewardContainer;
    engine::Ref<engine::Image> picture, nameTextBg;
    engine::Ref<engine::Label> title, description, nameText, coinRewardText;
    float openHeight = 0;  // with its whole description
    engine::Ref<engine::Sprite> lockClaimSprite, unlockClaimSprite, lockNameSprite, unlockNameSprite;
    engine::Color lockNameTextColor, unlockNameTextColor;

    void Init(const MapGridUnlockReward& reward);
    /// Takes its look and its place: gifts to claim go to the top, locked ones to the end.
    void Reset();
    void UnLock() { ShowLock(false); }
    void SetClaimed();
    void ClaimReward();
    void ShowDescription() { Expand(true); }
    void HideDescription() { Expand(false); }

private:
    void ShowLock(bool isLocked);
    void Expand(bool isOpen);
    void Describe(bool isWhole);

    MapGridUnlockReward rewardInfo_;
    float originHeight_ = 0;
};
