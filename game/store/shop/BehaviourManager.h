#pragma once
#include "game/shared/singleton/Singleton.h"

/// What the player lacks, and a pack that helps.
ENUM(GiftTriggerType, int, EnergyLack, TripleFail, Online30Min)

/// Notices when a player runs out of lives, loses a level three times or has played for half an hour, and offers the
/// pack for it: for eight hours, once in a player's life.
class BehaviourManager : public BehaviourSingleton<BehaviourManager> {
    FIELDS(BehaviourManager, engine::Component)
public:
    static int RowOf(GiftTriggerType trigger);  // in TbIAPShop

    void TryActivateGift(GiftTriggerType trigger);
    /// Its pack was bought.
    void DeactivateNow(GiftTriggerType trigger);
    /// Opens the first pack that has not been seen yet.
    void TryShowOnMain();

    int64_t TimeLeft(GiftTriggerType trigger) const;
    bool IsActive(GiftTriggerType trigger) const { return TimeLeft(trigger) > 0; }
    /// Of the pack that ends first; 0 when none is on offer.
    int64_t MinActiveTimeLeft() const;

    void Begin() override;
    void Update() override;

private:
    float onlineSeconds_ = 0;
    bool wasHome_ = false;
    std::set<GiftTriggerType> pending_;  // the most urgent first
};
