#include "game/Match3Core/ui/GameWinConfig.h"

#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

GameWinConfig* GameWinConfig::Instance() { return ConfigAsset<GameWinConfig>("GameWinConfig"); }

void GameWinConfig::Calculate(LevelResult args) {
    RewardMultiplier = (args.hasTimedDoubleReward ? 2 : 1) * (args.adDouble ? 2 : 1);
    const int steps = std::max(args.difficulty, 0);
    const bool veryHard = steps > 1;
    RewardCoins = RewardMultiplier * (baseCoins + steps * (veryHard ? veryHardCoinsFactor : hardCoinsFactor) +
                                      collectCoinWeight * args.collectCoins);
    RewardStars = RewardMultiplier * (baseStars + steps * (veryHard ? veryHardStarsFactor : hardStarsFactor));
}

void GameWinConfig::ApplyRewards() {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    wallet.AddCurrency(CurrencyType::coins, RewardCoins);
    wallet.AddCurrency(CurrencyType::diamonds, RewardStars);
}

}  // namespace Match3Core
