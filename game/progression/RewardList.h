#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/Reward.h"

/// What one cell of a pass, a card or a list stands for: rewards, and a picture for when they are several.
struct RewardList {
    std::vector<Reward> rewards;
    std::string iconPath;

    /// Opens the id; without its row there are no rewards.
    static RewardList Of(int rewardId, std::string iconPath);

    /// A single reward shows itself and its amount; several hide behind the picture, as one box.
    void ShowIn(const engine::Ref<engine::Image>& icon, const engine::Ref<engine::Label>& amount) const;
    /// What is seen once they were paid: a single one rises from its picture, several come out of a box or in the
    /// popup. The effect is shown while one rises.
    void Celebrate(const engine::Ref<engine::Image>& icon, const engine::Ref<engine::Object>& effect = {}) const;
};

/// Adds rewards to those of the same kind, so that a popup shows each kind once.
void Merge(std::vector<Reward>& all, const std::vector<Reward>& more);
