#pragma once
#include <array>

#include "engine/core/Application.h"

/// What the shop sells as a pass: its number there, too.
ENUM(IAPItemIndex, int, BattlePass = 1, Week, Month)

/// A pass as the shop sees it. The shop takes the money; the feature behind the pass stands on a higher floor, keeps it
/// and lends itself here: `Pass::Of(IAPItemIndex::Week)->Buy()`.
class Pass {
public:
    virtual ~Pass() = default;
    virtual int UnlockLevel() const = 0;  // passed levels
    virtual bool IsUnlock() const = 0;
    virtual bool CanBuy() const = 0;
    virtual bool IsRunning() const = 0;         // bought, and not over
    virtual int64_t StartTime() const = 0;      // of the present period, 0 for none
    virtual int64_t GetRemainTime() const = 0;  // ticks until the period is over
    virtual int GetUnlockedRewardCount() const = 0;
    virtual bool Buy() = 0;  // it was paid: false when it runs already

    /// None before the feature has started.
    static Pass*& Of(IAPItemIndex index) { return (*all_)[size_t(index)]; }

private:
    inline static engine::PerRun<std::array<Pass*, 4>> all_;
};
