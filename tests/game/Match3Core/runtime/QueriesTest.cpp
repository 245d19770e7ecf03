#include <gtest/gtest.h>

#include <set>

#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/LevelEnd.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/BoardOutline.h"
#include "game/Match3Core/runtime/ElementConfig.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

using namespace GetHaveElementAndCellTool;

struct QueriesTest : testing::Test {
    engine::Application app;
};

TEST_F(QueriesTest, NeighboursTurnWithThePath) {
    BoardUnderTest board("g b r \n r r p \n b p g");
    Cell& middle = board.At(1, 1);
    struct Case {
        Direction path;
        IntVector2 left, upRight, downLeft;
    };
    for (const Case& c :
         {Case{Direction::Down, {0, 1}, {2, 2}, {0, 0}}, Case{Direction::Up, {2, 1}, {0, 0}, {2, 2}},
          Case{Direction::Left, {1, 2}, {2, 0}, {0, 2}}, Case{Direction::Right, {1, 0}, {0, 2}, {2, 0}}}) {
        middle.pathDirection = c.path;
        EXPECT_EQ(GetLeftCell(middle).position(), c.left);
        EXPECT_EQ(GetUpRightCell(middle).position(), c.upRight);
        EXPECT_EQ(GetDownLeftCell(middle).position(), c.downLeft);
    }
    EXPECT_FALSE(HaveDownLeftCell(board.At(0, 1)));
    EXPECT_FALSE(HaveSpaceToMove(board.At(0, 0)));
    EXPECT_EQ(GetTwoNormalCellNear(board.board()).size(), 12u);
    EXPECT_TRUE(GetAreaBombArea(board.board(), -1, 1, 1).empty());
    EXPECT_EQ(BoardRefreshTool::GetColorRefreshList(board.board())[1].color, 2);
}

TEST_F(QueriesTest, TwoRunsOfFourLookLikeARocketButMakeABomb) {
    BoardUnderTest board("b g b c \n c g c b \n g y g g \n b g b c");
    const engine::Ref<Element> centre = board.At(1, 1).InsertStandardElement(ElementType::Standard_0);
    const auto found = RemoveMatchTool::RemoveMatchCheck(board.board(), *centre, false);
    EXPECT_EQ(found.type, ElementType::VerticalBomb);
    EXPECT_EQ(RemoveMatchTool::RemoveMatch(board.board(), centre), ElementType::AreaBomb);
}

TEST_F(QueriesTest, CellsWeighWhatHittingThemWouldDo) {
    BoardUnderTest board("J 100001 \n g g");
    const int plain = board.At(1, 0).CalWeight(false);
    EXPECT_EQ(board.At(0, 0).CalWeight(false), plain + 500) << "below a jewel";
    EXPECT_EQ(board.At(1, 1).CalWeight(false), plain + 1100) << "covered";
    EXPECT_EQ(board.At(0, 1).CalWeight(false), 0);
    EXPECT_EQ(board.At(0, 0).CalGroupWeight(), plain + 500 + std::max(plain, 0) / 4);
    EXPECT_EQ(board.At(1, 0).CalWeight(true), 150) << "grass is all that is left";
}

TEST_F(QueriesTest, TheOutlineHasCornersEdgesAndInnerCorners) {
    const auto partsAt = [](IntVector2 cell) {  // of three by three cells with a hole in the middle
        std::set<std::string> parts;
        const auto isSolid = [&](IntVector2 step) {
            const IntVector2 at = cell + step;
            return std::max(std::abs(at.x), std::abs(at.y)) == 1;
        };
        EachOutlinePart(isSolid, [&](std::string sprite) { parts.insert(sprite.substr(sprite.find('_') + 1)); });
        return parts;
    };
    using Parts = std::set<std::string>;
    EXPECT_EQ(partsAt({-1, -1}), (Parts{"Left_Down_Line", "Down_SLine1", "Left_SLine1"}));
    EXPECT_EQ(partsAt({0, -1}), Parts{"Down_Line"});
    EXPECT_EQ(partsAt({0, 0}), (Parts{"Left_Up_Line_N", "Right_Up_Line_N", "Left_Down_Line_N", "Right_Down_Line_N"}));
}

TEST_F(QueriesTest, KindsCanBeAddedAndPiecesCopied) {
    ElementConfig::Instance().AddElementPrefabInfo(500, {.elementLevel = 3, .isBlocked = true});
    BoardUnderTest board("500 A");
    const engine::Ref<Element> added = board.At(0, 0).element;
    added->behaviour->Downgrade(false);
    const engine::Ref<Element> copy = ElementGenerator::DeepClone(*added);
    EXPECT_EQ(copy->color, 499);
    EXPECT_TRUE(copy->behaviour->isBlocked && copy->behaviour->elementLevel == 2);
    EXPECT_EQ(ProcessTool::GetAllCoin(std::vector{&board.At(0, 0), &board.At(1, 0)}),
              ProcessTool::GetCoinNumByBombType(ElementType::AreaBomb));
    board.At(0, 0).InsertStandardElement(ElementGenerator::CreateNoInit(board.board(), 0, 1));
    EXPECT_FALSE(added);
    Match3Logic::RemoveNoInit(board.At(0, 0).element);
    EXPECT_EQ(board.Drawing(), board.Tidy("s A"));
}

}  // namespace Match3Core
