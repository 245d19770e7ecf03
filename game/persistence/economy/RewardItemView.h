#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/Reward.h"

/// A reward on a panel: its picture and how much of it there is.
class RewardItemView : public engine::Component {
    FIELDS(RewardItemView, engine::Component, itemIcon, itemNum)

    engine::Ref<engine::Image> itemIcon;
    engine::Ref<engine::Label> itemNum;

    void SetItemInfo(const engine::Ref<engine::Sprite>& icon, const std::string& text);
    void SetItemInfo(const Reward& reward);
    /// "1d 1h ": days, hours and minutes, each only when there are any.
    static std::string GetRewardStr(int minutes);
};
