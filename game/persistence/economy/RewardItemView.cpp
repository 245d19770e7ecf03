#include "game/persistence/economy/RewardItemView.h"

#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/RewardManager.h"

REGISTER(RewardItemView)

void RewardItemView::SetItemInfo(const engine::Ref<engine::Sprite>& icon, const std::string& text) {
    itemIcon->sprite = icon;
    itemNum->text = text;
}

void RewardItemView::SetItemInfo(const Reward& reward) {
    const std::string text = reward.Amount >= 1 ? fmt::format("x{}", reward.Amount) : GetRewardStr(reward.Minutes);
    SetItemInfo(GameModule::RewardManager->GetRewardIconByPath(reward.IconPath), text);
}

std::string RewardItemView::GetRewardStr(int minutes) {
    std::string text;
    const std::pair<int, char> parts[] = {{minutes / 1440, 'd'}, {minutes % 1440 / 60, 'h'}, {minutes % 60, 'm'}};
    for (const auto& [count, unit] : parts) {
        if (count > 0) text += fmt::format("{}{} ", count, unit);
    }
    return text;
}
