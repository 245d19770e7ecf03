#include "game/events/season_battle/SeasonLevelGameManager.h"

#include "engine/Engine.h"
#include "engine/render/Fog.h"
#include "game/events/common/EventBasics.h"
#include "game/events/season_battle/SeasonMatchListener.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/story/DialogSystem.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

REGISTER(SeasonLevelGameManager)

SeasonBattleModel& SeasonLevelGameManager::Model() { return SavedPart(&GameModel::seasonBattleModel); }

void SeasonLevelGameManager::ShowDialog() {
    DialogSystem::Instance()->StartShowDialog(DialogNodeType::SeasonLevel);
    SavedPart(&GameModel::dialogModel).isFirstOpenSeasonLevel = true;
    GameModelManager::Save();
}

void SeasonLevelGameManager::Begin() {
    GameModule::Event->Subscribe(this, &SeasonLevelGameManager::ShowBlockMask);
    GameModule::Event->Subscribe(this, &SeasonLevelGameManager::CheckAttackDoneInit);
    OpenFog();
    gameEnd = false;
    ShowBoard();
}

void SeasonLevelGameManager::OnDisable() {
    CloseFog();
    StopRoutines();
    if (Application::Current().IsQuitting()) return;
    GameModule::Event->Unsubscribe(this, &SeasonLevelGameManager::ShowBlockMask);
    GameModule::Event->Unsubscribe(this, &SeasonLevelGameManager::CheckAttackDoneInit);
    GameModule::UI->OpenPanel(UIType::SeasonPregamePanel);
}

void SeasonLevelGameManager::OpenFog() { Fog::Open(fogColor, 35.9f, 42); }
void SeasonLevelGameManager::CloseFog() { Fog::Close(); }

/// Every battle plays the same stage.
void SeasonLevelGameManager::ShowBoard() {
    const auto* stage = Match3StagesDB::instance()->CurSeasonStage();
    if (!stage) return Log::Error("There is no stage for the season battle.");
    QzMatch3::Match3GameParams params;
    params.isSeasonGame = params.disableBackground = true;
    params.stage = stage;
    params.levelIndex = stage->index;
    params.listener = std::make_shared<SeasonMatchListener>();
    for (const auto& reference : stage->allLevelReferences()) {
        if (const auto* level = reference.level())
            params.levelsList.push_back(*level);
        else
            Log::Error("The season battle has no level {}.", reference.levelName);
    }
    if (params.levelsList.empty()) return;
    if (Model().passedLevel > 0)  // who has won a battle needs no lesson
        for (QzMatch3::LevelDefinition& level : params.levelsList) level.tutorialMatches.clear();
    params.level = params.levelsList.front();
    screen->ShowSeason(std::move(params));
}

void SeasonLevelGameManager::QuitGame() { screen->DirectlyExitMatch3Game(); }

bool SeasonLevelGameManager::IsBoardSettled() const { return game && game->isBoardFullySettled(); }

void SeasonLevelGameManager::ShowBlockMask(Match3SeasonEventArg&) {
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
    if (gameEnd) co_return;
    if (!seasonCarGunCtrl->haveBlueBullet) co_return enemyCarCtrl->Hit();
    co_await Seconds(2);
    seasonUIManager->BlockMaskSwitch(false);
}

void SeasonLevelGameManager::Decide() {
    gameEnd = true;
    seasonUIManager->BlockMaskSwitch(true);
    if (const auto board = screen->CurrentGame()) {
        board->board->ignoreEndConditions = true;  // the show is not for a board to end
        board->board->isInteractionSuspended = true;
        board->StopHint();
    }
    screen->CloseDialogs();
}
