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
    static constexpr int tripleFailRow = 30, online30MinRow = 31, energyLackRow = 32;  // of TbIAPShop
    static int RowOf(GiftTriggerType t);

    /// Becomes the seller of the three packs, at every login.
    void SellPacks();

    void OnEnergyInsufficient() { TryActivateGift(GiftTriggerType::EnergyLack); }
    void OnTripleFailSameLevel() { TryActivateGift(GiftTriggerType::TripleFail); }
    void TryActivateGift(GiftTriggerType t);
    void OnGiftPurchased_EnergyLack() { DeactivateNow(GiftTriggerType::EnergyLack); }
    void OnGiftPurchased_TripleFail() { DeactivateNow(GiftTriggerType::TripleFail); }
    void OnGiftPurchased_Online30Min() { DeactivateNow(GiftTriggerType::Online30Min); }
    /// Ends an offer for good.
    void DeactivateNow(GiftTriggerType t);
    /// When the player comes home from a level: opens the first pack that has not been seen yet.
    void TryShowOnMain();

    int64_t TimeLeft(GiftTriggerType t) const;
    bool IsActive(GiftTriggerType t) const { return TimeLeft(t) > 0; }
    bool IsGiftActive_EnergyLack() const { return IsActive(GiftTriggerType::EnergyLack); }
    bool IsGiftActive_TripleFail() const { return IsActive(GiftTriggerType::TripleFail); }
    bool IsGiftActive_Online30Min() const { return IsActive(GiftTriggerType::Online30Min); }
    std::vector<std::string> GetActiveGifts() const;
    /// Of the pack that ends first. False, and 0, when none is on offer.
    bool TryGetMinActiveTimeLeft(int64_t& timeLeft) const;

    void Begin() override;
    void Update() override;

private:
    void Sell(GiftTriggerType t, void (BehaviourManager::*onPurchased)());
    void EnqueuePending(GiftTriggerType t) { _pendingPopup.insert(t); }
    void ClearPending(GiftTriggerType t) { _pendingPopup.erase(t); }

    float _onlineSeconds = 0;
    std::set<GiftTriggerType> _pendingPopup;
};
