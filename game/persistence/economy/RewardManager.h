#pragma once
#include "engine/core/Event.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/persistence/economy/Reward.h"

namespace engine {
class Sprite;
}

/// Pays the player. Rewards stand in the reward table; one id may stand for a package of several. Whoever grants a
/// reward shows it afterwards: `GameModule::RewardManager->SaveReward(id)`, then a reward popup.
class RewardManager : public FrameworkModule {
    FIELDS(RewardManager, engine::Component)
public:
    /// The row alone; a package is not opened. None for an unknown id; throws for a type that does not exist.
    std::optional<Reward> GetReward(int id) const;
    /// What the id stands for. False, and an empty list, for an unknown id.
    bool TryGetRewards(int rewardId, std::vector<Reward>& rewards) const;
    bool TryGetPackRewards(int packId, std::vector<Reward>& rewards) const;
    /// Adds a single reward to the list; the members of a package take the list's place.
    bool TryGetRewardList(int rewardId, std::vector<Reward>& rewards) const;
    /// Adds all that the id stands for to the list, which keeps what it has.
    void AppendRewards(int rewardId, std::vector<Reward>& rewards) const;

    engine::Ref<engine::Sprite> GetRewardIconById(int rewardId) const;
    engine::Ref<engine::Sprite> GetRewardIconByPath(const std::string& path) const;

    void SaveReward(int rewardId);
    void SaveRewards(const std::vector<int>& rewardIds);
    void SaveRewards(const std::vector<Reward>& rewards);
    void SaveReward(const Reward& reward);

    /// The store, which stands higher, notes that the ads are off.
    engine::Event<> noAdsGranted;

    int Priority() const override { return ModulePriority::Reward; }
};
