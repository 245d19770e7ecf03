#include <gtest/gtest.h>

#include <numeric>

#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/element/LevelEnd.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

using engine::Single;
using Goal = CollectElemTypeIndex;

namespace {
template <Goal goal, int count> void Wants(LevelData& level) { level.targetList[int(goal)] = count; }

/// Notes what the board tells its display.
struct Display : GoalDisplay {
    std::vector<int> arrived;
    bool congratulated = false;
    void UpdateTargetNum(int goal) override { arrived.push_back(goal); }
    void Congratulate() override { congratulated = true; }
};

struct Goals : testing::Test {
    engine::Application app;
    Display display;
    const DemoConfig tuned = *Single<PlayGameData>()->gameConfig;  // shared by all tests
    Goals() { display.Use(); }
    ~Goals() override { *Single<PlayGameData>()->gameConfig = tuned; }
};
}  // namespace

TEST_F(Goals, PiecesCountAtOnceAndTheLastArrivalWins) {
    BoardUnderTest board(R"(b p y b
                            r r c r
                            p y b p)",
                         Wants<Goal::Red, 3>);
    int won = 0;
    board.logic->levelWon.Add([&] { ++won; });
    board.Swap(3, 1, Direction::Left);
    board.Run(0.6f);
    EXPECT_EQ((*TargetTool::targetDic)[int(Goal::Red)], 0);
    EXPECT_TRUE(display.arrived.empty());  // they are on their way
    EXPECT_EQ(won, 0);
    board.Run(3.5f);
    EXPECT_EQ(display.arrived, std::vector<int>(3, int(Goal::Red)));
    EXPECT_EQ(won, 1);
    EXPECT_TRUE(display.congratulated);
}

TEST_F(Goals, WhatNoGoalNeedsIsNotCollected) {
    BoardUnderTest board(R"(b p y b
                            r r c r
                            p y b p)",
                         Wants<Goal::Yellow, 3>);
    board.Swap(3, 1, Direction::Left);
    board.Run(4);
    EXPECT_TRUE(display.arrived.empty());
    EXPECT_FALSE(board.logic->isFinish);
    EXPECT_TRUE(TargetTool::isCollectFinish(ElementType::Standard_4));
    EXPECT_FALSE(TargetTool::isCollectFinish(ElementType::Standard_5));
}

TEST_F(Goals, WhatCountsForAGoalThatIsDoneTakesNobodysBoard) {
    // Only white clouds add to a goal that follows the board: here it begins done.
    BoardUnderTest board("b p y b\nr 42 c r\np y b p", Wants<Goal::Cloud, 1>);
    DealElementTool::RemoveElement(board.board(), {.cell = &board.At(1, 1)});
    EXPECT_TRUE(board.Settle());
    EXPECT_FALSE(board.logic->isFinish);
}

TEST_F(Goals, WhatSpillsWithTheLastOneOpensNoGoalAgain) {
    BoardUnderTest board("4001 161 b\np y g", Wants<Goal::Juice, 1>);
    for (int col : {0, 1})
        DealElementTool::RemoveElement(board.board(),
                                       {.cell = &board.At(col, 1), .dealType = ElementDealType::AreaBomb});
    board.Run(1);
    EXPECT_TRUE(board.At(1, 0).HaveJuice());
    EXPECT_TRUE(board.logic->isFinishing);
    EXPECT_EQ((*TargetTool::targetDic)[int(Goal::Juice)], 0);
}

TEST_F(Goals, GrassHasToCoverTheWholeBoard) {
    BoardUnderTest board(R"(b p y b
                            r r c r
                            # y b #)",
                         Wants<Goal::Grass, 1>);
    EXPECT_EQ((*TargetTool::targetDic)[int(Goal::Grass)], 10);
    TargetTool::UpdateTargetState(board.board(), ElementType::Grass);
    EXPECT_EQ((*TargetTool::targetDic)[int(Goal::Grass)], 9);
    EXPECT_FALSE(TargetTool::IsOtherThanGrassCollectFinish());
}

TEST_F(Goals, ABoardThatIsGreenFromTheStartIsNotYetTheWholeLevel) {
    BoardUnderTest board("6001 6002", [](LevelData& level) {
        Wants<Goal::Grass, 1>(level);
        level.boardData.push_back(level.boardData[0]);
        level.boardData[1].map = {1, 2};
    });
    EXPECT_EQ((*TargetTool::targetDic)[int(Goal::Grass)], 2);
    EXPECT_FALSE(board.logic->isFinish);
}

TEST_F(Goals, AJewelIsCollectedAtTheEndOfItsWayAndTheViewMovesOn) {
    // The upper half is played first; the jewel that is left waits below.
    BoardUnderTest board(R"(b J y b
                            c . c r
                            p J b p
                            y b g y)",
                         [](LevelData& level) {
                             Wants<Goal::Jewel, 2>(level);
                             level.boardData[0].areaList = {{0, {0, 3}, {3, 2}}, {1, {0, 1}, {3, 0}}};
                             for (Path& path : level.boardData[0].pathList) path.v.resize(2);
                             for (int col = 0; col < 4; ++col)
                                 level.boardData[0].pathList.push_back({{{col, 1}, {col, 0}}});
                         });
    EXPECT_EQ(board.board().JewelNum, 2);
    EXPECT_EQ(board.board().currArea, 0);
    board.Run(5);
    EXPECT_EQ(board.board().JewelNum, 1);
    EXPECT_EQ(board.board().currArea, 1);
}

TEST_F(Goals, TheViewFollowsTheJewelsOnceAllThatWasSetOffHasStruck) {
    BoardUnderTest board(R"(s s s x
                            s J s x
                            F | s x
                            s s J s)",
                         [](LevelData& level) {
                             Wants<Goal::Jewel, 2>(level);
                             Wants<Goal::Box, 3>(level);
                             level.boardData[0].areaList = {{0, {0, 3}, {3, 1}}, {1, {0, 0}, {3, 0}}};
                             for (Path& path : level.boardData[0].pathList) path.v.resize(3);
                             for (int col = 0; col < 4; ++col) level.boardData[0].pathList.push_back({{{col, 0}}});
                         });
    board.Swap(0, 1, Direction::Right);  // the rocket is carried to a crate, and lands after the jewel above it
    board.Run(1);
    EXPECT_EQ(board.board().JewelNum, 1);
    board.Run(5);
    EXPECT_EQ(TargetTool::targetDic->at(int(Goal::Box)), 0);
    EXPECT_EQ(board.board().currArea, 1);
}

TEST_F(Goals, AnAreaIsClearedOnceItsButterfliesAndFindsAreFree) {
    BoardUnderTest board("200023 x F \n 10001001 b g \n 1002 g b", [](LevelData& level) {
        for (Goal goal : {Goal::Treasure, Goal::ButterFly, Goal::Vase}) level.targetList[int(goal)] = 5;
    });
    board.At(0, 1).bottomElement = nullptr;
    EXPECT_FALSE(TargetTool::targetIsZero(board.board()));
    board.Run(1);
    EXPECT_TRUE(board.At(1, 2).HaveBox());

    board.At(0, 2).InsertStandardElement(ElementType::Standard_4);  // in place of the butterfly
    EXPECT_FALSE(TargetTool::targetIsZero(board.board())) << "ice is left over the find";
    board.Run(1);
    EXPECT_FALSE(board.At(1, 2).HaveBox() || board.At(0, 2).topElement) << "what blocks the area has gone";
    board.At(0, 0).bottomElement = nullptr;
    EXPECT_TRUE(TargetTool::targetIsZero(board.board()));
}

TEST_F(Goals, EveryGoalKnowsItsPiecesAndItsPicture) {
    struct Case {
        int code;
        Goal goal;
        int picture;
    };
    for (const Case& c :
         {Case{2, Goal::Pink, 2}, Case{7, Goal::Purple, 7}, Case{22, Goal::Jewel, 22}, Case{24, Goal::Swan, 25},
          Case{30, Goal::Box, 31}, Case{43, Goal::Cloud, 41}, Case{189, Goal::Plate, 190},
          Case{244, Goal::ColorBlock, 244}, Case{289, Goal::SodRoll, 286}, Case{299, Goal::Pinata, 299},
          Case{310, Goal::CatNest, 309}, Case{316, Goal::SameColorRainBow, 341}, Case{4000, Goal::Juice, 4000},
          Case{8000, Goal::Lawn, 7000}, Case{410000, Goal::TeaCabinet, 500000}, Case{12000000, Goal::Vase, 10000000},
          Case{400000015, Goal::IceCube, 400}}) {
        EXPECT_EQ(Goal(MatchTypeTool::ElementTypeToTargetIndex(c.code)), c.goal) << c.code;
        EXPECT_EQ(MatchTypeTool::TargetToElemType(int(c.goal)), c.picture) << c.code;
    }
    for (int code : {0, 10, 14, 25, 33, 102, 225, 297, 309, 999, 1000, 110000, 200000, 570000})
        EXPECT_EQ(MatchTypeTool::ElementTypeToTargetIndex(code), -1) << code;
}

TEST_F(Goals, ColoursThatStayedOpenComeMoreOftenOnTheNextTry) {
    const auto weights = [](void (*change)(LevelData&)) {
        BoardUnderTest board(R"(b p y b
                                r r c r
                                p y b p)",
                             change);
        return Single<GlobalVariables>()->probabilityList;
    };
    const auto level = [](LevelData& level) {
        level.level = 7;
        level.targetList[int(Goal::Red)] = level.targetList[int(Goal::DarkBlue)] = 50;
    };
    EXPECT_EQ(weights(level), (std::vector{1, 1, 1, 1, 1, 1, 0}));
    (*TargetTool::targetDic)[int(Goal::DarkBlue)] = 0;  // reached, unlike red
    const std::vector<int> eased = weights(level);
    EXPECT_EQ(eased[4], 2);
    EXPECT_EQ(std::accumulate(eased.begin(), eased.end(), 0), 8);  // and one more colour
}

// --- the show after a won level ---

TEST_F(Goals, LeftoverMovesBecomeSpecialPiecesThatPay) {
    BoardUnderTest board(R"(b p y b g p y b
                            r r c r y b g p
                            p y b p c y p c
                            c b y c p g b y)",
                         [](LevelData& level) {
                             Wants<Goal::Red, 3>(level);
                             level.move = 5;
                         });
    auto& tuning = *Single<PlayGameData>()->gameConfig;
    tuning.OneCoinNum = 3;  // the last coin carries the rest
    int paid = 0;
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::BombTrigger, [&](MatchRemoveInfo bomb) {
        if (board.logic->BombToGold) paid += ProcessTool::GetCoinNumByBombType(ElementType(bomb.matchType));
    });
    bool ended = false;
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::GameEnd, [&] { ended = true; });

    board.Swap(3, 1 + 1, Direction::Left);
    for (int i = 0; i < 60 && !ended; ++i) board.Run(1);
    ASSERT_TRUE(ended);
    EXPECT_EQ(board.logic->MovesLeft(), 0);
    EXPECT_GE(paid, 4 * tuning.flyBombCoin);
    EXPECT_EQ(display.collectGoldNum, tuning.normalCoinNum + paid);
    EXPECT_EQ(Single<GlobalVariables>()->FlyingGoldCoinCount, 0);
    EXPECT_FALSE(board.logic->BombAutoBomb);
}

TEST_F(Goals, TheShowEndsWithoutMovesCoinsOrSpeeds) {
    BoardUnderTest board(R"(b p y b
                            r r c r
                            p y b p)",
                         [](LevelData& level) {
                             Wants<Goal::Red, 3>(level);
                             level.move = 1;
                         });
    auto& tuning = *Single<PlayGameData>()->gameConfig;
    tuning.OneCoinNum = 0;
    tuning.CoinFlySpeed = tuning.StepToBoomSpeed = 0;
    bool ended = false;
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::GameEnd, [&] { ended = true; });
    board.Swap(3, 1, Direction::Left);
    board.Run(20);
    EXPECT_TRUE(ended);
    EXPECT_EQ(display.collectGoldNum, tuning.normalCoinNum);
}

}  // namespace Match3Core
