/*
 * Runs the turns of the duel beside the board. A Match3SeasonEventArg raises the mask, wipes the
 * skill charges and starts a routine that waits for the board to come to rest. Then either the
 * enemy rams or, if the gun holds a blue bullet, the mask is lowered again. Decide ends this cycle
 * through gameEnd, which the routine reads before the ram and SeasonUIManager reads before it
 * lowers the mask.
 */
#include "game/events/season_battle/SeasonLevelGameManager.h"

#include "engine/Engine.h"
#include "engine/render/Fog.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/RoadToLevels.h"
#include "game/garage/story/DialogSystem.h"
#include "game/match3_classic/screen/ForceTutorial.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(SeasonLevelGameManager)

SeasonBattleModel& SeasonLevelGameManager::Model() { return SavedPart(&GameModel::seasonBattleModel); }

void SeasonLevelGameManager::ShowDialog() {
    DialogSystem::Instance()->StartShowDialog(DialogNodeType::SeasonLevel);
    // SeasonLevelEntryBtn stays hidden until this flag is set, so it is saved at once.
    SavedPart(&GameModel::dialogModel).isFirstOpenSeasonLevel = true;
    GameModelManager::Save();
}

void SeasonLevelGameManager::Begin() {
    GameModule::Event->Subscribe(this, &SeasonLevelGameManager::ShowBlockMask);
    GameModule::Event->Subscribe(this, &SeasonLevelGameManager::CheckAttackDoneInit);
    OpenFog();
    gameEnd = false;
    if (!RoadToLevels::Instance())  // the scene was opened by itself
        RoadToLevels::EnterSeasonGame({.isSeasonGame = true});
}

void SeasonLevelGameManager::OnDisable() {
    CloseFog();
    StopRoutines();
    // While the application quits, only the fog and the routines are dealt with; nothing is
    // unsubscribed and no panel opens.
    if (Application::Current().IsQuitting()) return;
    GameModule::Event->Unsubscribe(this, &SeasonLevelGameManager::ShowBlockMask);
    GameModule::Event->Unsubscribe(this, &SeasonLevelGameManager::CheckAttackDoneInit);
    GameModule::UI->OpenPanel(UIType::SeasonPregamePanel);
}

void SeasonLevelGameManager::OpenFog() { Fog::Open(fogColor, 35.9f, 42); }
void SeasonLevelGameManager::CloseFog() { Fog::Close(); }

void SeasonLevelGameManager::QuitGame() { screen->DirectlyExitMatch3Game(); }

// False as long as no game is known, so a wait on it cannot end before CheckAttackDoneInit has set
// one.
bool SeasonLevelGameManager::IsBoardSettled() const { return game && game->isBoardFullySettled(); }

void SeasonLevelGameManager::ShowBlockMask(Match3SeasonEventArg&) {
    // The charge of this same event comes only after SkillManager's delay, 0.5 s by default, so
    // this reset does not take it away.
    skillManager->ResetAllSkill();
    seasonUIManager->BlockMaskSwitch(true);
}

void SeasonLevelGameManager::CheckAttackDoneInit(Match3SeasonEventArg&) {
    game = screen->CurrentGame();  // a stage may have several
    Start(AttackTurn());
}

/// Once the board is still, the enemy rams, unless the player evades.
Routine SeasonLevelGameManager::AttackTurn() {
    co_await Until([this] { return IsBoardSettled(); });
    co_await Seconds(0.3f);
    // Checked after the waits, since Decide may have run during them.
    if (gameEnd) co_return;
    // On this path the routine itself leaves the mask up.
    if (!seasonCarGunCtrl->haveBlueBullet) co_return enemyCarCtrl->Hit();
    co_await Seconds(2);
    // Has no effect if the duel was decided during the two seconds.
    seasonUIManager->BlockMaskSwitch(false);
}

void SeasonLevelGameManager::Decide() {
    gameEnd = true;
    seasonUIManager->BlockMaskSwitch(true);
    QzUtil::Hide(screen->backKeyButton);  // the outcome has a way out of its own
    GameModule::UI->ClosePanel(UIType::SeasonExitConfirmPanel);
    // Asked of the screen, because `game` is still null if no piece event has come yet.
    if (const auto board = screen->CurrentGame()) {
        board->board->ignoreEndConditions = true;  // the show is not for a board to end
        board->board->isInteractionSuspended = true;
        board->StopHint();
    }
    screen->CloseDialogs();
    if (screen->forceTutorial) screen->forceTutorial->Hide();
}
