/*
 * Starts stages of the classic board from stage_ and leads back to the pregame dialog after each.
 * Begin or Play fills stage_, and StartStage turns it into game parameters with a Listener that
 * reports the end to OnStageOver. A win runs through the animation and the win screen before the
 * dialog returns, while a loss goes there directly. The short cuts act on the current game or on
 * the player's own wallet and inventory.
 */
#include "game/tools/StageAids.h"

#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/screen/GameScreenParts.h"
#include "game/match3_classic/screen/PreGameDialog.h"
#include "game/match3_classic/screen/WinScreen.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(StageAids)

namespace {
// Amounts for the win screen only; nothing adds them to the wallet.
constexpr int kSampleCoins = 50, kSampleStars = 90;

// Passes the game's call on to a delegate, so that StageAids need not be a listener itself.
struct Listener : Match3GameListener {
    Delegate<const GameCompleteParams&> tell;
    void OnGameComplete(const GameCompleteParams& result) override { tell(result); }
};

WalletManager& Wallet() { return QzPlayerSettings::instance()->walletManager; }

// Builds a win from the real balances: with 200 stars the screen goes from 200 to 290, though the
// wallet still holds 200.
std::shared_ptr<WinScreen::InitArguments> SampleWin(const Ref<Match3Game>& game, std::function<void()> onComplete) {
    const int64_t stars = Wallet().CurrencyCount(CurrencyType::diamonds);
    return std::make_shared<WinScreen::InitArguments>(
        WinScreen::InitArguments{.baseStageWonCoins = kSampleCoins,
                                 .previousCoins = Wallet().CurrencyCount(CurrencyType::coins),
                                 .previousStars = stars,
                                 .currentStars = stars + kSampleStars,
                                 .onComplete = std::move(onComplete),
                                 .game = game,
                                 .diamonds = kSampleStars});
}
}  // namespace

void StageAids::Begin() {
    if (levelName.empty()) return;
    stage_.levelReference.levelName = levelName;
    // With a second name the stage lists both boards, in the order of play.
    if (!nextLevelName.empty()) stage_.multiLevelReference = {{"", levelName}, {"", nextLevelName}};
    ShowSample();
}

void StageAids::ShowSample() {
    using enum StageSample;
    // These two samples lie over the pregame dialog; the others get a running stage first.
    if (opens == PreGameDialog || opens == BuyBoosterDialog)
        ShowPregame();
    else
        StartStage({});
    // Used only by the cases below that come after StartStage.
    const Ref<Match3Game> game = screen->CurrentGame();
    switch (opens) {
        case BuyBoosterDialog: return pregame->buyBoosterDialog->Show({&BoostersDB::instance()->boosters.front()});
        // The enumerators hide the dialog class of the same name here, hence the namespace before
        // it.
        case BuyPowerupDialog: return QzMatch3::BuyPowerupDialog::Show({&PowerupsDB::instance()->powerups.front()});
        case ExitGameConfirmDialog: game->OnUserMadeMove(); return screen->ButtonCallback_OnExitButtonPressed();
        // The order matters: one move is left, then that one is reported as made.
        case OutOfMovesDialog: game->Leave1Move(); return game->OnUserMadeMove();
        case WinScreen: return winScreen->Show(SampleWin(game, Delegate<>(this, &StageAids::ShowPregame)));
        default: return;
    }
}

void StageAids::ShowPregame() {
    screen->DestroyCreatedGameObjects();
    screen->HideVisibleObjects();
    // The first callback starts the stage with plain parameters, the second with those it is
    // given.
    pregame->Show(stage_, Delegate<>(this, [this] { StartStage({}); }),
                  Delegate<Match3GameParams>(this, &StageAids::StartStage));
}

void StageAids::Play(std::string level) {
    // Clears what Begin set, so a second board does not follow the given level.
    stage_ = {};
    stage_.levelReference.levelName = std::move(level);
    StartStage({});
}

void StageAids::StartStage(Match3GameParams params) {
    for (const auto& reference : stage_.allLevelReferences())
        if (const LevelDefinition* level = LevelDB::instance()->Get(reference.levelName))
            params.levelsList.push_back(*level);
    const auto listener = std::make_shared<Listener>();
    listener->tell = {this, &StageAids::OnStageOver};
    params.listener = listener;
    // Without a call of Seed it is empty; once set, it holds for every later stage.
    params.randomSeed = seed_;
    screen->Show(std::move(params));
}

void StageAids::OnStageOver(const GameCompleteParams& result) {
    if (!result.isWin) {
        // ShowPregame destroys the created game objects, so it waits until this call from the game
        // is over.
        After(0, [this] { ShowPregame(); });  // the stage is still at its last word
        return;
    }
    // One shared set of numbers serves the animation and the screen after it.
    const auto won = SampleWin(result.game, Delegate<>(this, &StageAids::ShowPregame));
    result.game->StartWinAnimation(won, Delegate<>(this, [this, won] { winScreen->Show(won); }));
}

// --- short cuts ---

void StageAids::MakeBestMove(GameScreen& stage) {
    if (const Ref<Match3Game> game = stage.CurrentGame()) game->aiPlayer.FindBestMove();
}

void StageAids::WinBoard(GameScreen& stage) {
    const Ref<Match3Game> game = stage.CurrentGame();
    if (!game) return;
    // The game is quit first; then the win is handed to the screen directly, without any goal
    // being reached.
    game->QuitGame();
    stage.Match3GameCallback_OnGameWon({true, &stage.stageState, game});
}

void StageAids::Leave1Move() {
    if (const Ref<Match3Game> game = Screen().CurrentGame()) game->Leave1Move();
}

void StageAids::GiveCoins(int count) { Wallet().AddCurrency(CurrencyType::coins, count); }
void StageAids::GiveMovesItem() { PlayerInventory::instance()->AddStepItem(1); }

void StageAids::GivePowerup(PowerupType type) {
    // Changes the inventory first, so the refreshed panel shows the new count; without a panel the
    // item is still given.
    PlayerInventory::instance()->Add(type, 1);
    if (const auto panel = FindFirst<PowerupsPanel>()) panel->Refresh();
}

}  // namespace QzMatch3
