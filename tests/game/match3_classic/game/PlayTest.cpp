#include <gtest/gtest.h>

#include "engine/core/ErrorWatch.h"
#include "game/match3_classic/model/LevelDB.h"
#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

namespace {
/// Holes, walls, a portal, powerups and pickups.
constexpr const char* mixed = R"(?*  ?*  ?*  ?*  ?*  ?*  ?*  ?*  ?*
                                 ?   ?   ?   ?   ?   ?   ?   ?   ?
                                 ?   ?   #   ?   u   ?   #   ?   ?
                                 ?   ?]  ?   ?_  ?   ?_  ?   ?   ?
                                 ?   ?   ?   ?   D   ?   ?   ?   ?
                                 ?   ?<1 ?   ?   ?   ?   ?   ?<2 ?
                                 ?   #   ?   B   ?   -   ?   #   ?
                                 ?   ?>1 ?   ?   M   ?   ?   ?>2 ?
                                 ?   ?   ?   ?   ?   ?   ?   ?   ?)";

/// What holds whenever the player may act.
void ExpectWhole(const Match3Game& game) {
    for (const Slot* slot : game.GetAllPlayingSlots()) {
        SCOPED_TRACE(slot->position.ToString());
        ASSERT_EQ(slot->LockCount(), 0);
        ASSERT_FALSE(slot->isMoving());
        ASSERT_TRUE(slot->chip());
        ASSERT_EQ(slot->chip()->slot, slot);
        ASSERT_LT(glm::distance(slot->chip()->transform.localPosition, slot->localPositionOfCenter()), 1e-4f);
    }
    ASSERT_EQ(game.board->findMatchesOutside.FindAllMatches().MatchesCount(), 0);
}

/// Swaps and taps at random; answers the board at the end.
std::string PlayAtRandom(int seed, int moves) {
    engine::Application app;
    ClassicBoard board(mixed, nullptr, {.isHudDissabled = true, .randomSeed = seed});
    board.game->isInputActive = false;
    engine::Random hand{uint64_t(seed)};
    while (board.board.userMovesCount < moves && !testing::Test::HasFatalFailure()) {
        if (!board.Settle(120)) {
            ADD_FAILURE() << "frozen after " << board.board.userMovesCount << " moves:\n" << board.Drawing();
            break;
        }
        ExpectWhole(*board.game);
        const IntVector2 at{hand.Range(0, 9), hand.Range(0, 9)};
        if (hand.Chance(0.1f))
            board.game->TapOnSlot(at);
        else
            board.game->TrySwitchSlots(at, at + IntVector2::upDownLeftRight[size_t(hand.Range(0, 4))],
                                       hand.Chance(0.5f));
    }
    return board.Drawing();
}
std::string Left(const Match3Game& game) {
    std::string text;
    for (const GoalBase* goal : game.goals.GetActiveGoals())
        text += std::to_string(goal->RemainingCount()) + " " + std::string(engine::NameOf(goal->config.chipType)) + " ";
    for (const Slot* slot : game.GetAllPlayingSlots())
        for (const auto& component : slot->components())
            if (component->look().kind != ChipType::Unknown && component->look().kind != ChipType::Chip)
                text += "\n" + slot->position.ToString() + " " + std::string(engine::NameOf(component->look().kind));
    return text;
}
}  // namespace

TEST(ClassicPlayTest, RandomMovesLeaveTheBoardWhole) {
    for (int seed = 1; seed <= 5; ++seed) {
        SCOPED_TRACE(seed);
        PlayAtRandom(seed, 40);
    }
}

TEST(ClassicPlayTest, ASeedAndItsMovesRepeatAGame) {
    const std::string once = PlayAtRandom(7, 20);
    EXPECT_EQ(once, PlayAtRandom(7, 20));
    EXPECT_NE(once, PlayAtRandom(8, 20));
}

TEST(ClassicPlayTest, ABoardThatNoColoursHelpGetsAPowerup) {
    engine::Application app;
    ClassicBoard board("r g\nb y", &ClassicBoard::WithoutGravity);
    board.game->isInputActive = false;
    board.Run(5);
    EXPECT_FALSE(board.board.isShufflingBoard);
    EXPECT_FALSE(board.board.powerupActivations.powerups.empty()) << board.Drawing();
}

TEST(ClassicPlayTest, MovesUnderCoversDoNotKeepABoardShuffling) {
    engine::Application app;
    ClassicBoard board("?w ?w ?w ?w\n?w r g ?w\n?w ?w ?w ?w", &ClassicBoard::WithoutGravity);
    board.game->isInputActive = false;
    board.Run(8);
    EXPECT_FALSE(board.board.isShufflingBoard);
    EXPECT_FALSE(board.board.powerupActivations.powerups.empty()) << board.Drawing();
}

TEST(ClassicPlayTest, ThePlayerOfItsOwnEndsTheReportOfAMoveWithAnError) {
    engine::Application app;
    engine::ErrorWatch errors;
    const auto game = engine::Make<Match3Game>(
        Match3GameParams{.isAIPlayer = true, .isAIDebug = true, .isHudDissabled = true, .randomSeed = 1});
    game->CreateBoard(LevelDB::instance()->levels.front());
    game->StartGame();
    for (int frame = 0; frame < 600 && errors.Unexpected().empty(); ++frame) game->Update(Match3Game::step);
    ASSERT_EQ(errors.Unexpected().size(), 1u);
    EXPECT_TRUE(errors.Unexpected().front().starts_with("DEBUG END"));
}

TEST(ClassicPlayTest, ThePlayerOfItsOwnWinsEveryLevel) {
    engine::Application app;
    ASSERT_FALSE(LevelDB::instance()->levels.empty());
    for (const LevelDefinition& level : LevelDB::instance()->levels) {
        if (level.name == "Duel") continue;  // its goals only count: the cars decide when it ends
        std::vector<int> moves;
        for (int seed = 1; seed <= 5; ++seed) {
            SCOPED_TRACE(level.name + " " + std::to_string(seed));
            const auto game = engine::Make<Match3Game>(
                Match3GameParams{.isAIPlayer = true, .isHudDissabled = true, .randomSeed = seed});
            std::optional<bool> isWon;
            game->ended.Add([&](bool win) { isWon = win; });
            game->CreateBoard(level);
            game->StartGame();
            for (int frame = 0; frame < 60 * 1200 && !isWon; ++frame) game->Update(Match3Game::step);
            EXPECT_EQ(isWon, true) << game->board->userMovesCount << " moves, left: " << Left(*game);
            moves.push_back(game->board->userMovesCount);
        }
        std::sort(moves.begin(), moves.end());
        RecordProperty(level.name, moves[2]);
        EXPECT_LE(moves[2], level.goals.movesCount) << level.name;  // one that needs more than its moves is no fun
    }
}

}  // namespace QzMatch3
