#pragma once
#include "engine/ui/Label.h"

/// Lets a count run up or down from what its label says to what the player has now. It waits behind a reward that
/// covers it: whoever shows the count asks again when that closes (GetRewardEventArgs).
void RunTo(const engine::Ref<engine::Label>& count, int64_t amount);
