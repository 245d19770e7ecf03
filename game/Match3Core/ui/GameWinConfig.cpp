#include "game/Match3Core/ui/GameWinConfig.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

namespace {
/// Without the designers' file the defaults pay: a win is never left unpaid.
template <class T> T* Loaded(const char* name, const char* missing) {
    static engine::PerRun<engine::Ref<T>> kept;
    if (!*kept) kept = engine::Assets::Get<T>(name);
    if (!*kept) {
        engine::Log::Error("{}", missing);
        kept = engine::Make<T>();
    }
    return (*kept).Get();
}
}  // namespace

GameWinConfig* GameWinConfig::Instance() {
    return Loaded<GameWinConfig>("GameWinConfig", "RewardSettlementConfig not found in Resources");
}

void GameWinConfig::Calculate(LevelResult args) { Calculate(args, std::max(args.difficulty, 0)); }

void GameWinConfig::Calculate(LevelResult args, int steps) {
    RewardMultiplier = (args.hasTimedDoubleReward ? 2 : 1) * (args.adDouble ? 2 : 1);
    const bool veryHard = args.difficulty > 1;
    RewardCoins = RewardMultiplier * (baseCoins + steps * (veryHard ? veryHardCoinsFactor : hardCoinsFactor) +
                                      collectCoinWeight * args.collectCoins);
    RewardStars = RewardMultiplier * (baseStars + steps * (veryHard ? veryHardStarsFactor : hardStarsFactor));
}

void GameWinConfig::ApplyRewards() {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    wallet.AddCurrency(CurrencyType::coins, RewardCoins);
    wallet.AddCurrency(CurrencyType::diamonds, RewardStars);
}

Runtime::GameWinConfig* Runtime::GameWinConfig::Instance() {
    return Loaded<GameWinConfig>("gameconfig/GameWinConfig", "GameWinConfig not found in Resources/config/gameconfig/");
}

void Runtime::GameWinConfig::Calculate(LevelResult args) {
    Match3Core::GameWinConfig::Calculate(args, args.difficulty > 0);
}

void Runtime::GameWinConfig::ApplyRewards() {
    Match3Core::GameWinConfig::ApplyRewards();
    UserDataManager& player = *UserDataManager::Instance();
    const Match3Logic* logic = Match3Logic::Instance();
    player.SetBankNum((logic ? logic->initBankNum : player.GetBankNum()) +
                      RewardCoins * engine::Single<PlayGameData>()->gameConfig->BankSaleMultiple);
}

}  // namespace Match3Core
