#pragma once
#include "game/shared/singleton/Singleton.h"

/// What the player lacks, and a pack that helps; the most urgent first.
ENUM(GiftTriggerType, int, EnergyLack, TripleFail, Online30Min)

/// Notices when a player runs out of lives, loses a level three times or has played for half an hour, and offers the
/// pack for it: for eight hours, once in a player's life.
class BehaviourManager : public BehaviourSingleton<BehaviourManager> {
    FIELDS(BehaviourManager, engine::Component)
public:
    static constexpr int64_t ActiveWindow = 8 * engine::Clock::hour, Cooldown = 3650 * engine::Clock::day;
    static constexpr GiftTriggerType PriorityOrder[] = {GiftTriggerType::EnergyLack, GiftTriggerType::TripleFail,
                                                        GiftTriggerType::Online30Min};
    static int RowOf(GiftTriggerType t);  // in TbIAPShop
    static std::optional<GiftTriggerType> TriggerOf(int row);

    void OnEnergyInsufficient() { TryActivateGift(GiftTriggerType::EnergyLack); }
    void OnTripleFailSameLevel() { TryActivateGift(GiftTriggerType::TripleFail); }
    void TryActivateGift(GiftTriggerType t);
    /// Its pack was bought.
    void DeactivateNow(GiftTriggerType t);
    /// Opens the first pack that has not been seen yet.
    void TryShowOnMain();

    int64_t TimeLeft(GiftTriggerType t) const;
    bool IsActive(GiftTriggerType t) const { return TimeLeft(t) > 0; }
    std::vector<std::string> GetActiveGifts() const;
    /// Of the pack that ends first. False, and 0, when none is on offer.
    bool TryGetMinActiveTimeLeft(int64_t& timeLeft) const;

    void Begin() override;
    void Update() override;

private:
    void EnqueuePending(GiftTriggerType t) { _pendingPopup.insert(t); }
    void ClearPending(GiftTriggerType t) { _pendingPopup.erase(t); }

    float _onlineSeconds = 0;
    bool wasHome_ = false;
    std::set<GiftTriggerType> _pendingPopup;
};
