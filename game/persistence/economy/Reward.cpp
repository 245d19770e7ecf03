#include "game/persistence/economy/Reward.h"

#include "engine/core/Time.h"
#include "game/shared/format/DateUtility.h"

std::string RewardAmountMinutesUtility::GetString(int amount, int minutes) {
    if (amount != 0) return fmt::format("x{}", amount);
    return DateUtility::GetLeftTimeString2(minutes * engine::Clock::minute);
}
