#include "game/match3_classic/screen/GameScreen.h"

#include "game/match3_classic/model/LevelDrawing.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/savemodel/GameModel.h"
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
        app.world->BuildLayout(*Layout::Parse("Stage\n  .GameScreen starter=Boards\n  Boards : StageBoards", "test"),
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

TEST_F(StageOfBoards, LeavingEndsTheStageAsLostOnTheBoardThatIsPlayed) {
    Play(2, 3);
    screen->DirectlyExitMatch3Game();
    app.Run(1);
    EXPECT_EQ(listener->results, std::vector<bool>{false});
    EXPECT_EQ(screen->stageState.currentGameProgressIndex, 0u);
}

TEST_F(StageOfBoards, BeginningAnewEndsTheStageBefore) {
    Play(2, 3);
    screen->Show({.level = Level(3), .listener = listener});
    app.Run(6);
    Win();
    EXPECT_EQ(listener->results, std::vector<bool>{true});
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
