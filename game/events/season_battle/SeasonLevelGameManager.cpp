#include "game/events/season_battle/SeasonLevelGameManager.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarLocation.h"
#include "game/garage/cars/CarScene.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/screen/OutOfMovesDialog.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;
using QzMatch3::LevelDB;
using QzMatch3::Match3Game;

REGISTER(SeasonLevelGameManager)

namespace {
PerRun<Ref<SeasonLevelGameManager>> instance;

/// Brings the player home, whoever has won.
class SeasonMatchListener : public QzMatch3::Match3GameListener {
public:
    void OnGameComplete(const QzMatch3::GameCompleteParams&) override {
        if (const auto& car = CarScene::Instance()) car->SetActive(true);
        if (const auto home = AssembleCarScreen::Instance()) home->SetActive(true);
        QzSoundSystem::Play(MusicType::MainMenuMusic);
        GameModule::UI->OpenPanel(UIType::SeasonPregamePanel);
    }
};
}  // namespace

Ref<SeasonLevelGameManager> SeasonLevelGameManager::Instance() { return *instance; }

SeasonBattleModel& SeasonLevelGameManager::Model() {
    auto& model = GameModelManager::GetGameModel().seasonBattleModel;
    if (!model) model = std::make_shared<SeasonBattleModel>();
    return *model;
}

void SeasonLevelGameManager::Awake() { instance = this; }

void SeasonLevelGameManager::Begin() {
    if (!skillManager) skillManager = Get<SkillManager>();
    skillManager->Init(Model().passedLevel, false);
    skillManager->triggered.Add(&*seasonCarGunCtrl, &SeasonCarGunCtrl::AddBullet);
    skillManager->heals.Add(&*playerCarCtrl, &SeasonCarCtrl::Heal);
    seasonCarGunCtrl->isBoardSettled = [this] { return game && game->isBoardFullySettled(); };
    seasonCarGunCtrl->evades.Add(this, [this] {
        if (!gameEnd) playerCarCtrl->SlowDown();
    });
    playerCarCtrl->destroyed.Add(this, [this] { Decide(false); });
    enemyCarCtrl->destroyed.Add(this, [this] { Decide(true); });
    BeginBoards();
}

/// Every battle plays the same boards, one after the other; the last one again until the player leaves.
void SeasonLevelGameManager::BeginBoards() {
    const auto* stage = Match3StagesDB::instance()->CurSeasonStage();
    QzMatch3::Match3GameParams params{
        .isSeasonGame = true, .stage = stage, .listener = std::make_shared<SeasonMatchListener>()};
    params.levelIndex = stage ? stage->index : 0;
    for (const auto& reference : stage ? stage->allLevelReferences() : std::vector<Match3StagesDB::LevelReference>()) {
        if (const auto* level = LevelDB::NamedInstance(reference.levelDBName)->Get(reference.levelName))
            params.levelsList.push_back(*level);
        else
            Log::Error("The season battle has no level {}.", reference.levelName);
    }
    if (params.levelsList.empty()) return Log::Error("There is no level for the season battle.");
    GameModule::Event->Subscribe(this, &SeasonLevelGameManager::OnPiece);
    screen->ShowSeason(std::move(params));
}

void SeasonLevelGameManager::OnPiece(Match3SeasonEventArg& e) {
    game = screen->CurrentGame();
    skillManager->OnPiece(e.chipItem);
    BlockMaskSwitch(true);
    if (!std::exchange(isAttackWaiting, true)) Start(AttackTurn());
}

/// Once the board is still, the enemy rams, unless the player evades.
Routine SeasonLevelGameManager::AttackTurn() {
    co_await Until([&] { return game->isBoardFullySettled(); });
    co_await Seconds(0.3f);
    isAttackWaiting = false;
    if (gameEnd) co_return;
    if (seasonCarGunCtrl->haveBlueBullet)
        co_await Seconds(2);
    else
        co_await enemyCarCtrl->Ram([this] { playerCarCtrl->BeHit(damage); });
    BlockMaskSwitch(false);
}

void SeasonLevelGameManager::BlockMaskSwitch(bool isOpen) { blockMask->SetActive(isOpen || gameEnd); }

/// The first car to fall decides.
void SeasonLevelGameManager::Decide(bool isWon) {
    if (std::exchange(gameEnd, true)) return;
    BlockMaskSwitch(true);
    if (game) game->board->ignoreEndConditions = true;  // the show is not for a board to end
    screen->CloseDialogs();
    (isWon ? enemyCarCtrl : playerCarCtrl)->CarExplosion();
    if (isWon) {  // it counts at once, should the player leave during the show
        ++Model().passedLevel;
        GameModelManager::Save();
        GameModule::RewardManager->SaveReward(Reward{.Amount = prize, .IconPath = "Coins"});
        After(3, [this] { ShowWinPanel(); });
    } else {
        After(3, [this] { lostPanel->SetActive(true); });
    }
}

void SeasonLevelGameManager::ShowWinPanel() {
    winPanel->SetActive(true);
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{{Reward{.Amount = prize, .IconPath = "Coins"}}});
}
