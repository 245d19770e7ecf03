#include "game/match3_classic/screen/GameScreen.h"

#include <fstream>

#include "game/match3_classic/actions/ShowTutorialMaskAction.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/screen/HudContainers.h"
#include "game/match3_classic/screen/HudWidgets.h"
#include "game/match3_classic/screen/PreGameDialog.h"
#include "game/match3_classic/screen/WinScreenArguments.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/savemodel/GameModel.h"
#include "tests/engine/storage/TemporaryFolder.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace QzMatch3 {

namespace {
struct Listener : Match3GameListener {
    std::vector<bool> results;
    void OnGameComplete(const GameCompleteParams& complete) override { results.push_back(complete.isWin); }
};

/// One move wins it: red down.
LevelDefinition Level(int moves) {
    LevelDefinition level;
    LevelDrawing::Draw(level, "r g b\nb r r");
    for (auto& slot : level.slots) slot.gravitySettings = {.down = false};
    level.goals = {moves, {{.itemColor = ItemColor::Red, .collectCount = 3}}};
    return level;
}
}  // namespace

struct StageOfBoards : FrameworkTest {
    Ref<GameScreen> screen;
    std::shared_ptr<Listener> listener = std::make_shared<Listener>();

    void Play(int boards, int moves) {
        app.world->BuildLayout(
            *Layout::Parse("Stage\n  .GameScreen gameScene={\"starter\":\"Boards\"}\n  Boards : StageBoards", "test"),
            nullptr);
        screen = GameScreen::Instance();
        screen->Show({.levelsList = std::vector<LevelDefinition>(size_t(boards), Level(moves)), .listener = listener});
        app.Run(6);
    }
    void Win() {
        screen->CurrentGame()->TrySwitchSlots({0, 1}, {0, 0}, true);
        app.Run(6);
    }
};

TEST_F(StageOfBoards, BoardsFollowOneAnotherAndShareTheirMovesAndGoals) {
    Play(2, 3);
    EXPECT_EQ(screen->stageState.MovesRemaining(), 6);
    ASSERT_EQ(screen->stageState.goals.allGoals.size(), 1u);
    EXPECT_EQ(screen->stageState.goals.allGoals[0]->RemainingCount(), 6);
    Win();
    EXPECT_EQ(screen->stageState.currentGameProgressIndex, 1u);
    EXPECT_EQ(screen->stageState.MovesRemaining(), 5);
    EXPECT_TRUE(listener->results.empty());
    Win();
    EXPECT_EQ(listener->results, std::vector<bool>{true});
}

TEST_F(StageOfBoards, WithoutAStarterTheGameSceneIsLoadedOnce) {
    app.world->BuildLayout(*Layout::Parse("Stage\n  .GameScreen gameSceneName=ClassicBoards", "test"), nullptr);
    screen = GameScreen::Instance();
    screen->Show({.level = Level(3), .listener = listener});
    EXPECT_FALSE(screen->isStarterLoaded());
    app.Run(6);
    ASSERT_TRUE(screen && screen->isStarterLoaded());
    const Ref<Scene> loaded = screen->gameScene.scene;
    EXPECT_EQ(loaded->name, "ClassicBoards");
    Win();
    EXPECT_EQ(listener->results, std::vector<bool>{true});

    screen->Show({.level = Level(3), .listener = listener});
    app.Run(1);
    EXPECT_TRUE(screen->gameScene.scene == loaded);
}

TEST_F(StageOfBoards, ChosenBoostersComeOntoTheBoard) {
    Play(1, 3);
    screen->Show({.level = Level(3), .activeBoosters = {{BoosterType::BombBooster}}, .randomSeed = 1});
    app.Run(8);
    int bombs = 0;
    for (int cell = 0; cell < 6; ++cell) {
        const auto chip = screen->CurrentGame()->GetSlot({cell % 3, cell / 3})->chip();
        bombs += chip && chip->chipType == ChipType::Bomb;
    }
    EXPECT_EQ(bombs, 1);
}

TEST_F(StageOfBoards, AnIdlePlayerIsShownTheMoveUntilSheMakesIt) {
    Play(1, 3);
    const Ref<Match3Game> game = screen->CurrentGame();
    for (int i = 0; i < 200 && game->show.hinted.empty(); ++i) app.Run(0.1f);
    for (const IntVector2 cell : {IntVector2{0, 1}, IntVector2{0, 0}, IntVector2{1, 0}, IntVector2{2, 0}})
        EXPECT_TRUE(std::ranges::count(game->show.hinted, cell)) << cell.x << ", " << cell.y;
    Win();
    EXPECT_TRUE(game->show.hinted.empty());
}

TEST_F(StageOfBoards, LeavingEndsTheStageAsLostOnTheBoardThatIsPlayed) {
    Play(2, 3);
    screen->DirectlyExitMatch3Game();
    app.Run(1);
    EXPECT_EQ(listener->results, std::vector<bool>{false});
    EXPECT_EQ(screen->stageState.currentGameProgressIndex, 0u);
}

TEST_F(StageOfBoards, ABoardsPlayingTimeEndsWithIt) {
    Play(1, 3);
    const Ref<Match3Game> game = screen->CurrentGame();
    Clock::Set(game->startTimestampTicks + 60 * Clock::second);
    game->QuitGame();
    Clock::Set(game->startTimestampTicks + 90 * Clock::second);
    EXPECT_EQ(game->totalTimePlayed() / Clock::second, 60);
    EXPECT_EQ(game->timePlayed() / Clock::second, 90);
}

TEST_F(StageOfBoards, ALessonThatIsStoppedSetsTheBoardFree) {
    Play(1, 3);
    const Ref<Match3Game> game = screen->CurrentGame();
    const LevelDefinition::TutorialMatch step{.isEnabled = true, .slotToSwipe = {2, 1}, .exchangeSlot = {2, 0}};
    int ends = 0;
    const auto lesson = game->board->nonChangeStateActionMenager.Add<ShowTutorialMaskAction>(
        ShowTutorialMaskAction::Parameters{.match = &step, .game = game.Get(), .onEnd = [&] { ++ends; }});
    Win();
    EXPECT_TRUE(listener->results.empty()) << "it is not the move that is taught";
    lesson->Stop();
    lesson->Stop();
    EXPECT_EQ(ends, 1);
    Win();
    EXPECT_EQ(listener->results, std::vector<bool>{true});
}

TEST_F(StageOfBoards, ABoardCanSlideIntoItsPlace) {
    Play(1, 3);
    const Ref<Match3Game> game = screen->CurrentGame();
    const Vec3 place = game->boardContainer->LocalPosition();
    game->StartInAnimation();
    EXPECT_GT(glm::distance(game->boardContainer->LocalPosition(), place), 1);
    app.Run(3);
    EXPECT_LT(glm::distance(game->boardContainer->LocalPosition(), place), 0.001f);
}

TEST_F(StageOfBoards, BeginningAnewEndsTheStageBefore) {
    Play(2, 3);
    screen->Show({.level = Level(3), .listener = listener});
    app.Run(6);
    Win();
    EXPECT_EQ(listener->results, std::vector<bool>{true});
}

TEST_F(StageOfBoards, AHundredStagesLeaveNoBoardBehind) {
    Play(1, 3);
    std::vector<Watch> boards;
    for (int stage = 0; stage < 100; ++stage) {
        screen->Show({.level = Level(3), .listener = listener});
        app.Run(stage % 10 ? 0.2f : 8);  // some until their hint is shown
        boards.emplace_back(*screen->CurrentGame());
    }
    screen->DestroyCreatedGameObjects();
    app.Run(1);
    EXPECT_EQ(std::ranges::count_if(boards, [](const auto& board) { return !board.IsOver(); }), 0);
}

TEST_F(StageOfBoards, ASkippedWinShowPaysWhatTheWholeOneWould) {
    app.world->BuildLayout(*Layout::Parse("Level : TestStage\n  .NavigationManager", "test"), nullptr);
    screen = GameScreen::Instance();
    const auto pay = [&](bool isSkipped) {
        screen->Show({.level = Level(4), .randomSeed = 7, .listener = listener});
        app.Run(6);
        Win();
        const auto won = std::make_shared<WinScreenArguments>();
        const auto isOver = std::make_shared<bool>(false);
        screen->CurrentGame()->StartWinAnimation(won, [isOver] { *isOver = true; });
        for (int i = 0; i < 600 && !*isOver; ++i) {
            app.Run(0.05f);
            if (!isSkipped || !screen->tapToContinueContainer->IsActive()) continue;
            screen->tapToContinueContainer->ButtonCallback_OnTap();
            app.Run(0.1f);
            break;
        }
        EXPECT_TRUE(*isOver);
        return won->additionalCoins;
    };
    const int64_t whole = pay(false);
    EXPECT_GE(whole, 3) << "for three moves";
    EXPECT_EQ(pay(true), whole);
}

TEST_F(StageOfBoards, ANewPlayerGetsATipForEachStagePassedInPlaceOfOffers) {
    Match3StagesDB::instance()->currentLevel = [] { return 3; };
    app.world->BuildLayout(
        *Layout::Parse("Level : TestStage level=Lesson_Swap opens=PreGameDialog\n  .NavigationManager", "test"),
        nullptr);
    app.Run(2);
    const auto& tips = FindFirst<PreGameDialog>()->tipsPage;
    EXPECT_EQ(std::ranges::count_if(tips, [](const auto& page) { return page->IsActive(); }), 2);
}

TEST_F(StageOfBoards, TheMenuOpensAndClosesByOneButton) {
    app.world->BuildLayout(*Layout::Parse("Display\n  .Canvas\n  Menu : StageMenu", "test"), nullptr);
    const auto menu = FindFirst<GameScreenMenu>();
    for (const bool isOpen : {true, false}) {
        menu->ButtonCallback_OnMenuButtonClicked();
        app.Run(1);
        EXPECT_EQ(menu->backgroundButton->IsActiveSelf(), isOpen);
    }
}

TEST_F(StageOfBoards, AnExperimentHurriesTheHintsOfPlayersWhoWentFar) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder.path / "config");
    std::ofstream(folder.path / "config/ExperimentDefinitionAssetStore.json")
        << R"({"experimentsDefinition": {"defaultProperties": {"properties": [{"name": "adaptiveShowMatch", "boolVal": true}]}}})";
    Assets::AddFolder(folder.path);
    using enum StageDifficulty;
    const struct {
        int index, played;
        StageDifficulty difficulty;
        bool isSooner, isNotAlwaysBest;
    } cases[] = {{15, 0, Normal, false, false}, {18, 1, Normal, true, true},  {19, 1, Normal, true, false},
                 {21, 2, Normal, false, false}, {31, 0, Normal, true, false}, {32, 3, Normal, true, false},
                 {40, 1, Hard, false, false},   {42, 0, Hard, true, true},    {71, 2, Normal, true, true}};
    for (const auto& one : cases) {
        const Match3StagesDB::Stage stage{.difficulty = one.difficulty, .index = one.index};
        for (int i = 0; i < one.played; ++i) stage.OnGameStarted();
        const LevelDefinition level = GameScreen::CloneLevelAndApplyChanges(Level(3), {.stage = &stage});
        EXPECT_EQ(level.suggestMoveSetting == ShowPotentialMatchSetting::FastMedium, one.isSooner) << one.index;
        EXPECT_EQ(level.suggestMoveType == SuggestMoveType::GoodOnFirstAndLast2, one.isNotAlwaysBest) << one.index;
    }
}

TEST_F(StageOfBoards, TheDaysHelpComesBackAtNoonAndAtMidnight) {
    struct Case {
        int64_t now;
        int videos, offers;
    };
    const int64_t day = Date{2026, 3, 5}.Ticks(), hour = Clock::hour;
    for (const Case& one :
         {Case{day + 9 * hour, 2, 2}, Case{day + 11 * hour, 0, 0}, Case{day + 13 * hour, 2, 0},
          Case{day + 20 * hour, 0, 0}, Case{day + 25 * hour, 2, 2}, Case{Date{2026, 4, 6}.Ticks() + 1 * hour, 2, 2}}) {
        Clock::Set(one.now);  // the same day of another month is another day, too
        RefreshManager::RefreshData();
        PlayerInfoModel& left = RefreshManager::model();
        EXPECT_EQ(left.adsRetriveCount, one.videos) << one.now / hour;
        EXPECT_EQ(left.retryDiscountNum, one.offers) << one.now / hour;
        left.adsRetriveCount = left.retryDiscountNum = 0;
    }
}

}  // namespace QzMatch3
