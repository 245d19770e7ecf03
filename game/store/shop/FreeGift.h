#pragma once
#include "game/persistence/savemodel/GameModel.h"

/// The count of a gift that the shop gives a few times a day: once for nothing, then for a video each.
class FreeGift {
public:
    FreeGift(int32_t ShopModel::* taken, int64_t ShopModel::* lastTaken, int perDay)
        : taken_(taken), lastTaken_(lastTaken), perDay_(perDay) {}

    int Taken() const;  // today; the count of an earlier day stays stored until the next one is taken
    int Left() const { return perDay_ - Taken(); }
    /// Ticks until the next one, 0 when it is ready; the second needs no wait.
    int64_t RemainTime(int refreshMinutes) const;
    bool CanTake(int refreshMinutes) const { return Taken() == 0 || (Left() > 0 && RemainTime(refreshMinutes) <= 0); }

    /// Counts one and runs `grant`: at once, or when a video has paid.
    void Take(std::function<void()> grant);

private:
    int32_t ShopModel::* taken_;
    int64_t ShopModel::* lastTaken_;
    int perDay_;
};
