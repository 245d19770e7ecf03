#pragma once
#include "engine/ui/Label.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"

namespace Match3Core {

/// Shows the player's lives and when the next one comes back.
class LivesCounter : public engine::Component {
    FIELDS(LivesCounter, engine::Component, LiftNum, LifeTime, UnLimited)
public:
    engine::Ref<engine::Label> LiftNum, LifeTime;
    engine::Ref<engine::Object> UnLimited;
    int comingBack = 0;  // lives that a won level will give back

    /// "00:59", "12:30", or hours and minutes; "Full" in the player's language for nothing left.
    static std::string TimeText(int64_t seconds);
    void Update() override;
};

/// Shows how much the player has of a currency; it counts up and down to changes.
class WalletCounter : public engine::Component {
    FIELDS(WalletCounter, engine::Component, currency, Amount)
public:
    CurrencyType currency = CurrencyType::coins;
    engine::Ref<engine::Label> Amount;

    void OnEnable() override {
        shown_ = -1;
        Update();  // before it is seen
    }
    void Update() override;

private:
    int64_t shown_ = -1;
};

}  // namespace Match3Core
