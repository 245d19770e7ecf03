/*
 * Decides what happens when a board runs out of moves, and places the boosters that a new board
 * begins with. Running out leads either to the end of the game or to an offer, and an accepted
 * offer goes through ContinueGameAfterAddMoves to the current game. PutBoosters is a routine that
 * waits for the board, collects booster types from several sources and then queues them. Both ways
 * place pieces as PlacePowerupAction entries in the board's action manager, with growing delays.
 */
#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/OutOfMovesDialog.h"
#include "game/Match3Core/levels/GlobalVariables.h"

// What comes to a board from outside: boosters at its beginning, moves at its end.

namespace QzMatch3 {

using namespace engine;

namespace {
constexpr float streakShow = 2.25f;  // seconds that the flames of a win streak take
}

// --- the last move was made ---

void GameScreen::OnOutOfMoves(GameProgress& progress) {
    // Without a dialog, or when no more moves can be added, there is nothing to offer and the game
    // ends at once.
    if (!outOfMovesDialog || !progress.addMoves.CanAddMoves()) {
        ProductAnalyticsTrack::IndependentEventRecord("NoStep");
        return DirectlyExitMatch3Game();
    }
    // A player who owns step items is asked about these first; the second callback leads on to the
    // dialog that is otherwise shown directly.
    if (PlayerInventory::instance()->GetStepItemCount() > 0)
        GameModule::UI->OpenPanel(UIType::OutMovesPanel, OutMovesRewardData{[this] { AddMovesUseStepItem(); },
                                                                            [this] { outOfMovesDialog->Show(); }});
    else
        outOfMovesDialog->Show();
}

void GameScreen::GiveUp() {
    ProductAnalyticsTrack::IndependentEventRecord("NoStep");
    DirectlyExitMatch3Game();
}

void GameScreen::AddMovesUseStepItem() {
    PlayerInventory::instance()->UseStepItem(1);
    // One step item is worth five moves.
    ContinueGameAfterAddMoves(5);
}

void GameScreen::ContinueGameAfterAddMoves(int movesCount) { CurrentGame()->ContinueGameAfterAddMoves(movesCount); }

void GameScreen::ContinueGameAfterOffer(const BuyMovesPricesConfig::OfferConfig& offer) {
    GameProgress& now = *stageState.currentGameProgress();
    ++now.timesBoughtMoves;
    ContinueGameAfterAddMoves(offer.movesCount);
    // Counts over all kinds of powerups, not within one, so that no two start together. Two of one
    // kind and one of another wait 0, 1 and 2 times boosterPlaceDelay.
    int place = 0;
    for (const auto& powerup : offer.powerups)
        for (int i = 0; i < powerup.count; ++i)
            now.game->board->actionManager.Add<PlacePowerupAction>(
                *now.game,
                PlacePowerupAction::Parameters{.powerup = powerup.powerupType,
                                               .initialDelay = now.game->settings().boosterPlaceDelay * float(place++),
                                               .internalAnimation = true});
}

// --- boosters at the beginning ---

/// What a win streak gives comes on every board; what the player has chosen, or has for a time, on the first one.
Routine GameScreen::PutBoosters(Ref<Match3Game> game, bool isFirst) {
    co_await Until([&] { return game->isBoardFullySettled(); });
    std::vector<BoosterType> boosters;
    if (auto* streak = Single<Match3Core::GlobalVariables>()->winStreak;
        streak && streak->HasReward() && streak->IsUnlocked()) {
        for (int kind : streak->Boosters(streak->Count())) boosters.push_back(BoosterType(kind));
        // The flames hold up this routine, so the boosters are queued only after they have gone
        // out. Without an effect object the boosters come right away.
        if (engineEffect && !boosters.empty()) {
            engineEffect->SetActive(true);
            game->Play(SFXType::Engine);
            co_await Seconds(streakShow);
            engineEffect->SetActive(false);
        }
    }
    // Nothing removes duplicates: a type that is both timed and chosen is placed twice.
    if (isFirst) {
        for (BoosterType type : MembersOf<BoosterType>())
            if (PlayerInventory::instance()->HasTimedBooster(type)) boosters.push_back(type);
        for (const BoosterConfig& chosen : initParams_.activeBoosters) boosters.push_back(chosen.boosterType);
    }
    // The order of collecting is the order of placing: streak, timed, chosen. The first has no
    // delay, the third waits twice delayBetweenPowerups.
    for (size_t i = 0; i < boosters.size(); ++i)
        game->board->actionManager.Add<PlacePowerupAction>(
            *game, PlacePowerupAction::Parameters{
                       .powerup = BoosterToChipType(boosters[i]),
                       .initialDelay = PlacePowerupAction::settings().delayBetweenPowerups * float(i),
                       .internalAnimation = true});
    if (boosters.empty()) HighlightAllGoals();
}

}  // namespace QzMatch3
