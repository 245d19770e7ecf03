#include "game/Match3Core/levels/tutorial/Guide.h"

#include "engine/core/Layout.h"
#include "engine/core/World.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "tests/game/persistence/GameFixture.h"

namespace Match3Core {

using engine::Ref;

class GuideTest : public GameFixture {
protected:
    void Start(int level) {
        Leave();
        UserDataManager::Instance()->GetService().level = level;
        scene = engine::World::Current().BuildLayout(*engine::Layout::Parse("Level\n"
                                                                            "  View\n"
                                                                            "    .LevelView\n"
                                                                            "  Display\n"
                                                                            "    .Canvas\n"
                                                                            "    BoosterCells\n"
                                                                            "      Spoon : GreenButton\n"
                                                                            "      RowRocket : GreenButton\n"
                                                                            "      ColRocket : GreenButton\n"
                                                                            "    Guide : LevelGuide\n"
                                                                            "      .Guide BoosterCells=BoosterCells\n",
                                                                            "level"),
                                                     nullptr);
        guide = scene->GetInChildren<Guide>();
        scene->GetInChildren<LevelView>()->Play(*LevelFile::Load(level));
        swaps = 0;
        engine::Single<MessageDispatcher>()->SwitchElement.Add(guide, [this](Board&) { ++swaps; });
    }
    void Leave() {
        if (scene) engine::Destroy(scene);
        game->Step();
    }
    Match3Logic& Logic() { return *Match3Logic::Instance(); }

    /// Lets the game go on until the player may move, with or without help.
    bool WaitFor(bool guided) {
        for (int frame = 0; frame < 60 * 40; ++frame) {
            game->Step();
            if (Logic().isUserCanPlay && Logic().isGuiding == guided) return true;
        }
        return false;
    }
    void Run(float seconds) {
        for (float time = 0; time < seconds; time += 1.0f / 60) game->Step();
    }
    void Press(IntVector2 cell) {
        Run(0.15f);
        Logic().Press(*Logic().currentBoard->GetCell(cell));
    }
    void Swipe(IntVector2 from, IntVector2 to) {
        Press(from);
        Logic().Swipe({to.x - from.x, to.y - from.y});
        Run(0.1f);
    }
    /// Does what a step asks for.
    void Follow(const GuideStep& step) {
        switch (step.lesson) {
            case Lesson::Swap:
            case Lesson::Launch: return Swipe(step.from, step.to);
            case Lesson::Tap:
                Press(step.from);
                Press(step.from);
                return Run(0.1f);
            case Lesson::Cross: return Swipe(step.from, step.from + IntVector2{0, 1});
            case Lesson::Choose: return Logic().SetDropType(step.booster);
            case Lesson::Use: Press(step.from); return Run(0.1f);
            default: return Run(6.2f);
        }
    }

    Ref<engine::Object> scene;
    Ref<Guide> guide;
    int swaps = 0;
};

TEST_F(GuideTest, EveryScriptRunsThroughWhenItsMovesAreMade) {
    for (int level : {1, 2, 3, 4, 5, 8, 25, 32}) {
        SCOPED_TRACE(level);
        Start(level);
        const auto script = ScriptOf(level);
        for (int step = 1; step <= int(script.size()); ++step) {
            ASSERT_TRUE(WaitFor(true)) << "before step " << step;
            ASSERT_EQ(guide->Step, step);
            Follow(script[step - 1]);
        }
        EXPECT_TRUE(WaitFor(false));
        Run(3);
        EXPECT_FALSE(Logic().isGuiding);
    }
}

TEST_F(GuideTest, OnlyTheTaughtMoveIsTaken) {
    Start(2);
    ASSERT_TRUE(WaitFor(true));
    const IntVector2 from{1, 7}, to{1, 6};
    Board& board = *Logic().currentBoard;
    for (const Cell& cell : board.Cells())  // every other swap of the board
        for (IntVector2 way : {IntVector2{1, 0}, IntVector2{0, 1}, IntVector2{-1, 0}, IntVector2{0, -1}}) {
            const IntVector2 other = cell.position() + way;
            if (cell.position() == from || cell.position() == to || !board.GetCell(other)) continue;
            Logic().Press(board.At(cell.row, cell.col));
            Logic().Swipe({way.x, way.y});
            Run(0.12f);
        }
    EXPECT_EQ(swaps, 0);
    EXPECT_TRUE(Logic().isGuiding);
    Swipe(from, to);
    EXPECT_EQ(swaps, 1);
}

TEST_F(GuideTest, SentAwayItPassesOverWhatCannotBeDoneAnyMore) {
    Start(2);
    ASSERT_TRUE(WaitFor(true));
    guide->Pause();
    EXPECT_FALSE(Logic().isGuiding);
    Swipe({3, 2}, {4, 2});  // makes the piece of the third step; that of the second does not exist
    ASSERT_TRUE(WaitFor(true));
    EXPECT_EQ(guide->Step, 4);
}

TEST_F(GuideTest, LeavingInTheMiddleLeavesNothingBehind) {
    Start(2);
    ASSERT_TRUE(WaitFor(true));
    engine::Destroy(guide);
    game->Step();
    EXPECT_FALSE(Logic().isGuiding);
    Start(2);
    ASSERT_TRUE(WaitFor(true));
    EXPECT_EQ(guide->Step, 1);
}

}  // namespace Match3Core
