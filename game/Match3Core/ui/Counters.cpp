#include "game/Match3Core/ui/Counters.h"

#include "engine/core/Time.h"
#include "game/framework/language/Translate.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

REGISTER(LivesCounter)
REGISTER(WalletCounter)

std::string LivesCounter::TimeText(int64_t seconds) {
    if (seconds <= 0) return Translate("Full");
    if (seconds >= 3600) return fmt::format("{:02}:{:02}", seconds / 3600, seconds / 60 % 60);
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

void LivesCounter::Update() {
    EnergyManager& lives = *EnergyManager::instance();
    const bool unlimited = lives.isFreeEnergy();
    if (UnLimited) UnLimited->SetActive(unlimited);
    const int total = EnergyControlConfig::instance()->totalCoin;
    const int owned = std::min(lives.ownedPlayCoins() + comingBack, total);
    LiftNum->text = unlimited ? "" : std::to_string(owned);
    const int64_t left = lives.isUnlimitedInfiniteEnergy() ? 0
                         : unlimited                       ? lives.limitedEnergyTimespanLeft() / engine::Clock::second
                         : owned < total                   ? int64_t(std::ceil(lives.secToNextCoin()))
                                                           : 0;
    if (LifeTime) LifeTime->text = TimeText(left);
}

void WalletCounter::Update() {
    const int64_t now = QzPlayerSettings::instance()->walletManager.CurrencyCount(currency);
    if (now == shown_) return;
    if (Amount->text == std::to_string(now)) shown_ = now;  // a currency panel has told it already
    const int64_t step = std::max<int64_t>(1, std::abs(now - shown_) / 8);
    shown_ = shown_ < 0 ? now : shown_ < now ? std::min(now, shown_ + step) : std::max(now, shown_ - step);
    Amount->text = std::to_string(shown_);
}

}  // namespace Match3Core
