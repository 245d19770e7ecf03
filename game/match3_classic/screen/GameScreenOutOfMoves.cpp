// What a stage offers after the last move.
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/match3_classic/screen/GameScreenParts.h"
#include "game/match3_classic/screen/OutMovesPanel.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace QzMatch3 {

using engine::Delegate;

void GameScreen::Match3GameCallback_OnGameOutOfMoves(const GameCompleteParams& completeParams) {
    const Ref<Match3Game> game = completeParams.game;
    if (!game->CanAddMoves() || !outOfMovesDialog) {
        HideAll();
        game->SuspendGame();
        RecordLost();
        return ProductAnalyticsTrack::IndependentEventRecord("NoStep");
    }
    RefreshManager::RefreshData();  // a long stage may have passed noon or midnight
    const Delegate<> offer(this, [this, game] {
        if (game == CurrentGame()) OutOfMovesDialogShow(BuyMovesPricesConfig::instance().GetOffer(stageState), game);
    });
    if (PlayerInventory::instance()->GetStepItemCount() < 1) return offer();
    const Delegate<const Ref<Match3Game>&> use(this, &GameScreen::AddMovesUseStepItem);
    GameModule::UI->OpenPanel(UIType::OutMovesPanel, OutMovesRewardData{use, offer, game});
}

void GameScreen::AddMovesUseStepItem(const Ref<Match3Game>& game) {
    game->ContinueGameAfterAddMoves(OutMovesPanel::movesOfItem);
    PlayerInventory::instance()->UseStepItem(1);
}

void GameScreen::OutOfMovesDialogShow(const BuyMovesPricesConfig::OfferConfig& offer, const Ref<Match3Game>& game) {
    outOfMovesDialog->Show(offer, game, stageState.goals, {this, &GameScreen::OutOfMovesCallback_OnPlayOnOfferYes},
                           {this, &GameScreen::OutOfMovesCallback_OnPlayOnOfferAdYes},
                           {this, &GameScreen::OutOfMovesCallback_OnPlayOnOfferNo});
}

void GameScreen::OutOfMovesCallback_OnPlayOnOfferYes(OutOfMovesDialog& dialog) {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    if (!wallet.CanBuyItemWithPrice(dialog.offer.price)) return StageDialog::OpenCoinStore();
    if (!dialog.game->CanCoinAddMoves()) return;
    wallet.BuyItem(dialog.offer.price);
    ProductAnalyticsTrack::IndependentEventRecord("CoinStep");
    dialog.game->ContinueGameAfterOffer(dialog.offer);
    dialog.Hide();
}

void GameScreen::OutOfMovesCallback_OnPlayOnOfferAdYes(OutOfMovesDialog& dialog) {
    if (OutOfMovesDialog::IsWholeOfferFree())
        dialog.game->ContinueGameAfterOffer(dialog.offer);
    else
        dialog.game->ContinueGameAfterAddMoves(OutOfMovesDialog::movesOfVideo);
    dialog.Hide();
}

void GameScreen::OutOfMovesCallback_OnPlayOnOfferNo(OutOfMovesDialog& dialog) {
    dialog.Hide();
    RecordLost();
    ProductAnalyticsTrack::IndependentEventRecord("NoStep");
}

}  // namespace QzMatch3
