#include "game/match3_classic/screen/PowerupPlacement.h"

#include "engine/Engine.h"
#include "game/match3_classic/actions/PlayerPowerups.h"
#include "game/match3_classic/screen/BuyDialogs.h"
#include "game/match3_classic/views/ClassicBoardView.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(PowerupPlacementHandler)

void ShowActivatePowerup(GameScreen& screen, const PowerupsDB::PowerupDefinition& powerup) {
    const Ref<Match3Game> game = screen.CurrentGame();
    const Match3Board& board = *game->board;
    if (board.isGameEnded || board.isShufflingBoard || board.isEndConditionReached ||
        game->isUserInteractionSuspended())
        return;
    if (powerup.ownedCount() > 0)
        screen.powerupPlacement->Show(powerup);
    else if (screen.buyPowerupDialog)
        BuyPowerupDialog::Show(
            {&powerup, {screen.powerupsPanel, [&screen](bool) { screen.powerupsPanel->Refresh(); }}});
}

void PowerupPlacementHandler::Show(const PowerupsDB::PowerupDefinition& powerup) {
    powerup_ = &powerup;
    descriptionLabel->SetKey(powerup.description);
    picture->sprite = Assets::Get<Sprite>(powerup.picture);
    QzUtil::SetActive(btnDice, powerup.type == PowerupType::Dice);
    GameScreen::Instance()->CurrentGame()->board->isPowerupSelectionActive = true;
    SetActive(true);
}

void PowerupPlacementHandler::Hide() {
    SetActive(false);
    if (const auto game = GameScreen::Instance()->CurrentGame()) game->board->isPowerupSelectionActive = false;
}

void PowerupPlacementHandler::OnTouchDown(const Touch& touch) {
    const Ref<Match3Game> game = GameScreen::Instance()->CurrentGame();
    const Vec2 place = GameScreen::Instance()->CurrentView()->LocalMatch3Pos(Camera::Main()->ToPlane(touch.position));
    Slot* slot = game->GetSlot(game->ClosestBoardPositionFromLocalPosition(place));
    if (slot && powerup_->type != PowerupType::Dice) return Complete(slot);
    QzSoundSystem::Play(SFXType::CancelPress);
    Hide();
}

void PowerupPlacementHandler::Complete(Slot* targetSlot) {
    GameScreen& screen = *GameScreen::Instance();
    PlayerInventory& inventory = *PlayerInventory::instance();
    inventory.SetOwned(powerup_->type, std::max<int64_t>(powerup_->ownedCount() - 1, 0));
    inventory.SetUsedCount(powerup_->type, inventory.UsedCount(powerup_->type) + 1);
    Hide();
    screen.powerupsPanel->Refresh();
    QzSoundSystem::Play(SFXType::ButtonPress);
    screen.CurrentGame()->board->actionManager.AddAction(
        PlayerPowerupAction::Create(*screen.CurrentGame(), powerup_->type, targetSlot));
}

}  // namespace QzMatch3
