#include "game/match3_classic/screen/GameScreen.h"

#include "engine/Engine.h"
#include "engine/ui/Interface.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarLocation.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/match3_classic/screen/HudContainers.h"
#include "game/match3_classic/screen/OutOfMovesDialog.h"
#include "game/match3_classic/screen/PowerupPlacement.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/match3_classic/screen/PreGameDialog.h"
#include "game/match3_classic/screen/StageDialogs.h"
#include "game/match3_classic/screen/WinShow.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/persistence/config/Optimize.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(GameScreen)

namespace {
PerRun<Ref<GameScreen>> instance;

struct MultiLevelAanimationSettings {
    FIELDS(MultiLevelAanimationSettings, Record, durationPerScreen, moveAnimationCurve, initialDelay)
    float durationPerScreen = 0.7f;
    Curve moveAnimationCurve = Ease::InOutCubic;
    float initialDelay = 0.4f;
};
SettingsPart<MultiLevelAanimationSettings> overview{"multiLevelAnimationSettings"};

SettingsPart<WobbleAnimation::Settings> goalWobble{"goalWobbleSettings"};

/// Players who went far get hints sooner, in an experiment.
void ApplyExperiment(LevelDefinition& level, const Match3StagesDB::Stage* stage) {
    if (!QzTest::showAdaptiveShowMatch() || !stage || stage->index < 16) return;
    const int played = stage->timesPlayed();
    if (stage->difficulty != StageDifficulty::Normal && (stage->index < 30 || played > 0)) return;
    const int every = stage->index < 30 ? 3 : stage->index <= 70 ? 2 : 1, tries = stage->index < 30 ? 1 : 2;
    if (stage->index < 30 && played > tries) return;
    level.suggestMoveSetting = ShowPotentialMatchSetting::FastMedium;
    if (stage->index % every == 0 && played <= tries && level.suggestMoveType == SuggestMoveType::Normal)
        level.suggestMoveType = SuggestMoveType::GoodOnFirstAndLast2;
}
}  // namespace

Ref<GameScreen> GameScreen::Instance() { return *instance; }
void GameScreen::Awake() {
    instance = this;
    QzUtil::Hide(board);
}

void GameScreen::Begin() {
    if (const auto* level = levelName.empty() ? nullptr : LevelDB::instance()->Get(levelName)) Show({.level = *level});
}

Ref<Match3Game> GameScreen::CurrentGame() {
    const GameProgress* now = stageState.currentGameProgress();
    return now ? now->game : nullptr;
}
Ref<ClassicBoardView> GameScreen::CurrentView() {
    const GameProgress* now = stageState.currentGameProgress();
    return now && now->place ? now->place->Get<ClassicBoardView>() : nullptr;
}

// --- a stage begins ---

void GameScreen::Show(Match3GameParams initParams) {
    if (runner_) runner_->Stop();
    DestroyCreatedGameObjects();
    initParams_ = std::move(initParams);
    if (initParams_.levelsList.empty()) initParams_.levelsList = {initParams_.level};
    for (const LevelDefinition& level : initParams_.levelsList) AddBoard(level);

    if (levelLabel) levelLabel->text = std::to_string(Match3StagesDB::instance()->passedStages() + 1);
    QzUtil::SetActive(exitButton, true);
    const StageDifficulty difficulty = initParams_.stage ? initParams_.stage->difficulty : StageDifficulty::Normal;
    if (goalsPanel) goalsPanel->Init(stageState);
    if (powerupsPanel) powerupsPanel->Init(difficulty);
    runner_ = Start(GameRunner());
}

void GameScreen::AddBoard(LevelDefinition level) {
    level.ExchangeBurriedElementsForSmallOnes();
    ApplyExperiment(level, initParams_.stage);
    const size_t index = stageState.gameProgressList.size();
    const Ref<Match3Game> game = Make<Match3Game>(initParams_);
    game->movesOfStage = [this] { return stageState.MovesRemaining(); };
    game->CreateBoard(std::move(level));
    game->ended.Add(this, [this, index](bool isWin) {
        GameProgress& progress = stageState.gameProgressList[index];
        if (isWin)
            progress.isDone = progress.isWin = true;
        else
            OnOutOfMoves(progress);
    });
    game->userMadeMove.Add(this, &GameScreen::OnUserMadeMove);
    game->moveSettled.Add(this, &GameScreen::ShowHighestHints);
    game->show.placeOfCounter = [this](const GoalBase* goal, bool isMoves) { return PlaceOfCounter(goal, isMoves); };

    const Ref<Object> place = Clone(board, playArea);
    place->SetActive(true);
    place->SetLocalPosition(Vec3(nextBoard * float(index), 0));
    const Vec2 size = game->board->size.ToVector2();
    place->SetLocalScale(std::min({1.f, areaSize.x / size.x, areaSize.y / size.y}));
    if (game->isHudEnabled()) place->Get<ClassicBoardView>()->Show(game);
    if (game->isHudEnabled()) place->GetInChildren<PlayerInput>(true)->Init(*game);
    stageState.gameProgressList.push_back({game, place, {}, 0, false, false});
    stageState.goals.Add(game->goals);
}

void GameScreen::DestroyCreatedGameObjects() {
    for (const GameProgress& one : stageState.gameProgressList) Destroy(one.place);
    stageState = {};
}

void GameScreen::Update() {
    if (const Ref<Match3Game> game = CurrentGame()) {
        const bool wasShuffling = game->board->isShufflingBoard;
        game->Update(Time::Delta());
        if (!wasShuffling && game->board->isShufflingBoard && shuffleContainer) shuffleContainer->Show();
    }
}

/// Shows all boards when there are several, then plays one after the other.
Routine GameScreen::GameRunner() {
    auto& boards = stageState.gameProgressList;
    if (initParams_.listener) initParams_.listener->OnGameStarted(stageState);
    if (initParams_.stage && !initParams_.isSeasonGame) initParams_.stage->OnGameStarted();
    if (boards.size() > 1) {
        const Vec2 last = -nextBoard * float(boards.size() - 1);
        ScrollTo(last);
        co_await Seconds(overview->initialDelay);
        co_await Scroll(last, Vec2(0), overview->durationPerScreen * float(boards.size()),
                        overview->moveAnimationCurve);
    } else {
        CurrentView()->StartInAnimation();
    }
    bool hasBoosters = false;  // the player's are placed once in a stage
    for (size_t i = 0; i < boards.size(); ++i) {
        stageState.currentGameProgressIndex = i;
        if (i) co_await Scroll(-nextBoard * float(i - 1), -nextBoard * float(i), 1, Ease::InOutSine);
        const Ref<Match3Game> game = boards[i].game;
        const bool isPlacing = !hasBoosters && !game->level.isPowerupPlacementSuspended;
        hasBoosters |= isPlacing;
        boardStarts(game);
        game->StartGame();
        Start(PutBoosters(game, isPlacing));
        co_await Until([&] { return boards[i].isDone; });
        game->SuspendGame();
        if (!boards[i].isWin) break;
        const LevelDefinition* another = i + 1 == boards.size() && anotherBoard ? anotherBoard() : nullptr;
        if (!another) continue;
        AddBoard(*another);
        if (goalsPanel) goalsPanel->Init(stageState);
    }
    const GameProgress& last = *stageState.currentGameProgress();
    if (last.isWin && winScreen && !initParams_.isAIPlayer) co_await ShowWin(last.game);
    Finish();
}

/// The moves that are left pay, and the stage does.
Routine GameScreen::ShowWin(Ref<Match3Game> game) {
    QzUtil::Hide(exitButton);
    if (wellDone) wellDone->Show();
    co_await Seconds(1.2f);
    bool isDone = false;
    const std::function<bool()> isSkipped = [] { return Input::IsPressed(); };
    co_await WinAnimation::Play(*this, game, isSkipped);
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    WinScreen::InitArguments won{.previousCoins = wallet.CurrencyCount(CurrencyType::coins),
                                 .previousStars = wallet.CurrencyCount(CurrencyType::diamonds)};
    won.coinsWon = int(Match3StagesDB::instance()->BaseStageWonCoins() + game->board->currentCoins);
    won.diamonds =
        initParams_.stage && !initParams_.stage->isPassed() ? 90 + 20 * int(initParams_.stage->difficulty) : 0;
    wallet.AddCurrency(CurrencyType::coins, won.coinsWon);
    wallet.AddCurrency(CurrencyType::diamonds, won.diamonds);
    CurrentView()->StartWinScreenBoardAnimation();
    won.onComplete = [&isDone] { isDone = true; };
    winScreen->Show(std::move(won));
    co_await Until([&] { return isDone; });
}

void GameScreen::ScrollTo(Vec2 place) {
    for (size_t i = 0; i < stageState.gameProgressList.size(); ++i)
        stageState.gameProgressList[i].place->SetLocalPosition(Vec3(nextBoard * float(i) + place, 0));
}

Routine GameScreen::Scroll(Vec2 from, Vec2 to, float duration, Curve curve) {
    co_await Tween::Value(0, 1, [&](float part) { ScrollTo(glm::mix(from, to, part)); }).Over(duration).Ease(curve);
}

// --- and ends ---

void GameScreen::Finish() {
    const GameProgress& last = *stageState.currentGameProgress();
    QzUtil::Hide(exitButton);
    const auto listener = initParams_.listener;
    if (!listener) return;
    const auto tell = [listener, result = GameCompleteParams{last.isWin, last.game}] {
        listener->OnGameComplete(result);
    };
    if (initParams_.isSeasonGame) {
        ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                         ChangeSceneData{SceneType::SeasonBattle, SceneType::Main, tell});
    } else if (!initParams_.stage) {
        tell();  // testers play levels outside the flow of the game
    } else if (last.isWin) {
        GameModule::Event->Fire(QuestEventArgs::Create(std::make_shared<QuestCollectData>(last.game->collectData)));
        GameModule::Event->Fire(UserScoreEventArgs::Create(stageState.userScore()));
        if (auto* streak = Single<Match3Core::GlobalVariables>()->winStreak) streak->Add();
        ProcedureManager::Flow().SetData(ProcedureData::Settle, SettleData{tell});
    } else {
        if (const auto& hall = CarLocation::Instance()) hall->ShowLight();
        ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                         ChangeSceneData{SceneType::MatchGame, SceneType::Main, tell});
    }
}

void GameScreen::ButtonCallback_OnExitButtonPressed() {
    const Ref<Match3Game> game = CurrentGame();
    if (!game || stageState.currentGameProgress()->isDone) return;
    if (!exitDialog || stageState.userMovesCount() < 1) return DirectlyExitMatch3Game();
    game->SuspendGame();
    exitDialog->Show([this](bool isLeaving) { isLeaving ? DirectlyExitMatch3Game() : CurrentGame()->ResumeGame(); });
}

void GameScreen::DirectlyExitMatch3Game() {
    GameProgress* now = stageState.currentGameProgress();
    if (!now) return;
    now->game->QuitGame();
    now->isWin = false;
    now->isDone = true;
}

// --- what is around the board ---

/// What the goals ask for stirs.
void GameScreen::HighlightAllGoals() {
    Match3Game& game = *CurrentGame();
    for (const GoalBase* goal : game.goals.GetActiveGoals())
        for (Slot* slot : game.GetAllPlayingSlots())
            if (slot->IsCompatibleWithPickupGoal(goal->chipTypeDef())) slot->Wobble(*goalWobble);
}

void GameScreen::OnUserMadeMove() {
    const int left = stageState.MovesRemaining();
    if (left == 5 || left == 10 || left == 15) HighlightAllGoals();
    const bool isCloseToEnd = left == 5 || (CurrentGame()->board->hasMoreMoves && left > 0 && left < 4);
    if (isCloseToEnd && movesContainer) movesContainer->Show(left);
}

/// Towards the end the player is reminded of the powerups, unless the next move wins.
void GameScreen::ShowHighestHints() {
    if (!powerupsPanel) return;
    int open = 0;
    for (const auto* goal : stageState.goals.GetActiveGoals()) open += goal->RemainingCount();
    if (stageState.MovesRemaining() < 4 && open > 3)
        powerupsPanel->ShowArrowsOnAvailablePowerups();
    else
        powerupsPanel->HideArrows();
}

Vec2 GameScreen::PlaceOfCounter(const GoalBase* goal, bool isMoves) {
    const Ref<ClassicBoardView> view = CurrentView();
    const Ref<Object> counter = !goalsPanel ? nullptr
                                : isMoves   ? goalsPanel->PlaceOfMoves()
                                            : goalsPanel->PlaceOf(goal);
    if (!counter || !view) return {0, float(CurrentGame()->board->size.y)};
    return view->LocalMatch3Pos(Camera::Main()->ToPlane(Interface::WindowPosition(*counter)));
}

void GameScreen::SlideAside(float part) {
    if (roomPlaces_.empty())
        for (const auto& one : makesRoom) roomPlaces_.push_back(one->LocalPosition());
    Tween::Value(aside_, part,
                 [this](float now) {
                     aside_ = now;
                     for (size_t i = 0; i < makesRoom.size(); ++i) {
                         const Vec3 place = roomPlaces_[i];
                         makesRoom[i]->SetLocalPosition(place + Vec3((place.x < 0 ? -1.f : 1.f) * 600 * now, 0, 0));
                     }
                 })
        .Over(0.8f)
        .Ease(Ease::InOutSine)
        .With(Ref<Managed>(this));
}

// --- for scripts ---

void GameScreen::PlayItself() {
    if (const Ref<Match3Game> game = CurrentGame()) game->aiPlayer.FindBestMove();
}

void GameScreen::WinNow() {
    GameProgress* now = stageState.currentGameProgress();
    if (now) now->isDone = now->isWin = true;
}

void GameScreen::ShowPregame() {
    testStage_.levelReference.levelName = levelName;
    pregame->Show(testStage_, {}, [this](Match3GameParams params) {
        params.stage = nullptr;
        params.level = *LevelDB::instance()->Get(levelName);
        Show(std::move(params));
    });
}

void GameScreen::EndMoves() {
    if (const Ref<Match3Game> game = CurrentGame())
        game->board->additionalMoves -= std::max(stageState.MovesRemaining() - 1, 0);
}

}  // namespace QzMatch3
