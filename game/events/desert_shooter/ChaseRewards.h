#pragma once
#include "game/persistence/economy/RewardManager.h"

/// What won runs pay: coins, and an ad ticket for every sixteen enemies, five times at most.
namespace ChaseRewards {

bool PaysTicket(int enemies);
/// Notes the enemies of a run. Answers its rewards, which are still to be granted.
std::vector<Reward> CountWonRun(int enemies);

}  // namespace ChaseRewards
