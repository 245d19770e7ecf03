/*
 * Builds boards from drawings and compares the answers to questions about them with what the
 * drawing shows: neighbours, kinds of piece, matches, weights and hints. The last tests turn to
 * the board's outline and to the table of kinds, which can be extended while running. Cells are
 * fetched through BoardUnderTest::At, column first and row 0 at the bottom, whereas Board::At and
 * functions such as GetCell take the row first.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/core/Time.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/IceCube.h"
#include "game/Match3Core/element/LevelEnd.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/BoardOutline.h"
#include "game/Match3Core/runtime/ElementConfig.h"
#include "game/Match3Core/runtime/PoolType.h"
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
    // Left and right are those of a piece travelling along the path. When it travels left, the
    // whole picture turns a quarter clockwise: its left is the cell above, (1, 2), and its upper
    // right is (2, 0).
    for (const Case& c :
         {Case{Direction::Down, {0, 1}, {2, 2}, {0, 0}}, Case{Direction::Up, {2, 1}, {0, 0}, {2, 2}},
          Case{Direction::Left, {1, 2}, {2, 0}, {0, 2}}, Case{Direction::Right, {1, 0}, {0, 2}, {2, 0}}}) {
        // Changing this one cell is enough, because the neighbours are reckoned from the path of
        // the cell that is asked.
        middle.pathDirection = c.path;
        EXPECT_EQ(GetLeftCell(middle).position(), c.left);
        EXPECT_EQ(GetUpRightCell(middle).position(), c.upRight);
        EXPECT_EQ(GetDownLeftCell(middle).position(), c.downLeft);
    }
    EXPECT_FALSE(HaveDownLeftCell(board.At(0, 1)));
    EXPECT_FALSE(HaveSpaceToMove(board.At(0, 0)));
    std::vector<Cell*> still;
    // Three by three cells have six pairs side by side and six above each other, 12 in all. The
    // second list takes the nine cells.
    EXPECT_EQ(GetTwoNormalCellNear(board.board(), still).size(), 12u);
    EXPECT_EQ(still.size(), 9u);
    // A centre outside the board gives an empty area.
    EXPECT_TRUE(GetAreaBombArea(board.board(), -1, 1, 1).empty());
    EXPECT_EQ(BoardRefreshTool::GetColorRefreshList(board.board())[1].color, 2);
}

TEST_F(QueriesTest, ADirectionOfTheBoardIsNamedAsAFallingPieceSeesIt) {
    for (Direction path : {Direction::Left, Direction::Right, Direction::Up, Direction::Down})
        for (int i = 0; i < int(Direction::Mix); ++i) {
            // Translating a direction and then stepping along the path must lead back to the plain
            // step on the board. Mix has no step, so the loop ends before it.
            const Direction seen = BoardPathManager::TranslateDirection(path, Direction(i));
            EXPECT_EQ(StepAlong(path, seen), StepOf(Direction(i))) << engine::NameOf(path) << ' ' << i;
        }
    EXPECT_THROW(BoardPathManager::TranslateDirection(Direction::Mix, Direction::Up), std::out_of_range);
    // A value without a name is treated in three ways: an upward path refuses it, a downward one
    // hands it back unchanged, and its opposite is Mix.
    constexpr Direction none{9};
    EXPECT_THROW(BoardPathManager::TranslateDirection(Direction::Up, none), std::out_of_range);
    EXPECT_EQ(BoardPathManager::TranslateDirection(Direction::Down, none), none);
    EXPECT_EQ(BoardPathManager::GetOppositeDirection(none), Direction::Mix);
}

TEST_F(QueriesTest, NeighboursEndWithTheBoardOrWithTheArea) {
    BoardUnderTest drawn("g b r \n r r p \n b p g", [](LevelData& level) {
        // An area is given by its upper left and lower right cells. The top row therefore belongs
        // to the second area alone, and the first is the current one.
        level.boardData[0].areaList = {{0, {0, 1}, {2, 0}}, {1, {0, 2}, {2, 2}}};
    });
    Board& board = drawn.board();
    Cell& corner = drawn.At(0, 2);
    EXPECT_TRUE(HaveRightCell(corner) && HaveDownRightCell(corner));
    EXPECT_FALSE(HaveLeftCell(corner) || HaveUpLeftCell(corner) || HaveUpRightCell(corner) || HavePreviousCell(corner));
    // The same step is asked twice: GetCell ends at the current area, while GetCellInMaxMap goes
    // on to the edge of the board.
    EXPECT_FALSE(GetCell(board, Direction::Up, 1, 0));
    EXPECT_EQ(GetCellInMaxMap(board, Direction::Up, 1, 0), &corner);
    EXPECT_EQ(GetCellUpByNoDir(board, 1, 0), &corner);
    EXPECT_EQ(GetCellLeftByNoDir(board, 2, 1), &corner);
    EXPECT_FALSE(GetCellRightByNoDir(board, 1, 2) || GetCellDownByNoDir(board, 0, 1));
    // There is a third r at (2, 2), but it lies outside the current area and is not listed.
    EXPECT_EQ(GetColorBombArea(board, ElementType::Standard_4, 0, 0), (std::vector{&drawn.At(0, 1), &drawn.At(1, 1)}));

    const std::array pieces{drawn.At(2, 2).element, corner.element};
    // The answers keep the order of the pieces: r is 5 and g is 1.
    EXPECT_EQ(MatchTool::GetElementListColorToInt(pieces), (std::vector{5, 1}));
    EXPECT_EQ(MatchTool::GetElementListColor(pieces).at(1).elem, corner.element);
}

TEST_F(QueriesTest, EachQuestionAboutAKindKnowsItsOwnOnly) {
    using Question = bool (Cell::*)() const;
    // Where a kind spans several codes, two of them are tried. The drawing also holds 341, 4002
    // and F, which must not appear in any of these lists.
    const std::pair<Question, std::vector<int>> kinds[] = {
        {&Cell::HavePlate, {189, 191}},    {&Cell::HaveHarp, {26}},         {&Cell::HaveHelmet, {308}},
        {&Cell::HaveStone, {91, 94}},      {&Cell::isStone, {91, 94}},      {&Cell::HaveGingerbreadMan, {305, 307}},
        {&Cell::isButton, {71, 74}},       {&Cell::isTreasure, {51, 62}},   {&Cell::isSod, {286, 293}},
        {&Cell::HaveColorBox, {312, 340}}, {&Cell::isColorBox, {312, 340}}, {&Cell::HaveIce, {1001, 3001}},
    };
    BoardUnderTest board("189 191 26 308 91 94 305 307 71 74 51 62 286 293 312 340 341 1001 3001 4002 F");
    for (const auto& [question, codes] : kinds) {
        std::vector<int> found;
        // The types of piece and ground are added, so an iced cell reads 1001 again, just as it is
        // written in the drawing.
        for (const Cell& cell : board.board().Cells())
            if ((cell.*question)())
                found.push_back(cell.element->type + (cell.bottomElement ? cell.bottomElement->type : 0));
        EXPECT_EQ(found, codes);
    }
    for (const Cell& cell : board.board().Cells()) {
        if (!cell.element) continue;
        EXPECT_EQ(cell.element->IsPlate(), cell.col < 2);
        EXPECT_EQ(cell.element->IsHelmet(), cell.col == 3);
    }
    EXPECT_EQ(BoardRefreshTool::GetStandardElementPoolType(2), PoolType::Standard_2);
    EXPECT_EQ(MatchTypeTool::GetElemName(26), "Harp");
    // A code without a name is answered with its number.
    EXPECT_EQ(MatchTypeTool::GetElemName(27), "27");
}

TEST_F(QueriesTest, ACoverOfFourIsKnownFromAllItsCells) {
    // The kind is written in the upper left cell of each block of two by two; the other three
    // cells, a bare 999, must give the same answer.
    BoardUnderTest board("500999 999 300999 999 F \n 999 999 999 999 g");
    for (const Cell& cell : board.board().Cells()) {
        EXPECT_EQ(cell.HaveTeaCabinet(), cell.col < 2) << cell.PrintCellRowAndCol();
        EXPECT_EQ(cell.HavePetard(), cell.col == 2 || cell.col == 3) << cell.PrintCellRowAndCol();
    }
}

TEST_F(QueriesTest, AskedToLookAgainABoardFindsThePieceThatLostItsGround) {
    BoardUnderTest board("g b \n r F");
    board.Settle();
    EXPECT_FALSE(MatchTool::RefreshElementDrop(board.board()));
    // The lower left cell is emptied after the board has settled, which leaves the g above it
    // without ground.
    board.At(0, 0).Leave();
    EXPECT_TRUE(MatchTool::RefreshElementDrop(board.board()));
}

TEST_F(QueriesTest, ALayerHoldsOnePiece) {
    BoardUnderTest board("# 100001 F");
    Cell& cell = board.At(1, 0);
    const engine::Ref<Element> bramble = cell.topElement;
    cell.InsertTopElement(ElementType::Honey_0);
    // A Ref is false once its object is gone, so the bramble was replaced and does not lie under
    // the honey.
    EXPECT_TRUE(!bramble && cell.HaveHoney());
    cell.Leave();
    // A plain Leave does not clear everything in the cell; it takes the call with true. The hole
    // at (0, 0) counts as empty as well.
    EXPECT_FALSE(cell.IsEmpty());
    cell.Leave(true);
    EXPECT_TRUE(cell.IsEmpty() && board.At(0, 0).IsEmpty());
}

TEST_F(QueriesTest, FlagsAreAskedByTheirPriority) {
    BoardUnderTest board("g F");
    Element& piece = *board.At(0, 0).element;
    // The flags go in out of order. The hit takes the one with priority 1, and 3 and 5 remain in
    // ascending order.
    for (int priority : {5, 1, 3}) {
        const auto cube = engine::Make<IceCube>();
        cube->Init(ElementType::IceCube_0);
        cube->m_Priority = priority;
        piece.AddFlag(cube);
    }
    DealElementTool::RemoveElement(board.board(), {.cell = &board.At(0, 0)});
    ASSERT_EQ(piece.elementFlags.size(), 2u) << "one takes the hit";
    EXPECT_EQ(piece.elementFlags[0]->Priority(), 3);
    EXPECT_EQ(piece.elementFlags[1]->Priority(), 5);
}

TEST_F(QueriesTest, AShownHintCountsForFiveSeconds) {
    BoardUnderTest board("g F");
    board.board().ShowHint();
    // The time is set five seconds ahead. The exact comparison works because the clock stands
    // still between the two calls.
    EXPECT_EQ(board.board().lastMoveTime - engine::Clock::Now(), 5 * engine::Clock::second);
}

TEST_F(QueriesTest, TwoRunsOfFourLookLikeARocketButMakeABomb) {
    BoardUnderTest board("b g b c \n c g c b \n g y g g \n b g b c");
    // The y keeps the g pieces apart until now. With a g in its place, row 1 and column 1 each
    // hold a run of four through this cell.
    const engine::Ref<Element> centre = board.At(1, 1).InsertStandardElement(ElementType::Standard_0);
    const auto found = RemoveMatchTool::RemoveMatchCheck(board.board(), *centre, false);
    // The check alone answers with a rocket, while the removal that follows makes an area bomb, so
    // the two answers must not be taken for one another.
    EXPECT_EQ(found.type, ElementType::VerticalBomb);
    EXPECT_EQ(RemoveMatchTool::RemoveMatch(board.board(), centre), ElementType::AreaBomb);
}

TEST_F(QueriesTest, CellsWeighWhatHittingThemWouldDo) {
    BoardUnderTest board("J 100001 \n g g");
    // The cell at (1, 0) has no jewel above it and no cover, so the other weights are measured
    // against it.
    const int plain = board.At(1, 0).CalWeight(false);
    EXPECT_EQ(board.At(0, 0).CalWeight(false), plain + 500) << "below a jewel";
    EXPECT_EQ(board.At(1, 1).CalWeight(false), plain + 1100) << "covered";
    EXPECT_EQ(board.At(0, 1).CalWeight(false), 0);
    // A quarter of a neighbour's weight is added, if it is positive. The jewel's cell weighs 0, so
    // (1, 0) alone counts: a plain weight of 100 would give 100 + 500 + 25 = 625.
    EXPECT_EQ(board.At(0, 0).CalGroupWeight(), plain + 500 + std::max(plain, 0) / 4);
    EXPECT_EQ(board.At(1, 0).CalWeight(true), 150) << "grass is all that is left";
}

TEST_F(QueriesTest, TheOutlineHasCornersEdgesAndInnerCorners) {
    const auto partsAt = [](IntVector2 cell) {  // of three by three cells with a hole in the middle
        std::set<std::string> parts;
        const auto isSolid = [&](IntVector2 step) {
            const IntVector2 at = cell + step;
            // Solid are the eight cells around (0, 0); the middle itself and whatever lies two or
            // more steps away are not.
            return std::max(std::abs(at.x), std::abs(at.y)) == 1;
        };
        // The part is what follows the first underscore. A name without one is kept whole, since
        // npos + 1 is 0.
        EachOutlinePart(isSolid, [&](std::string sprite) { parts.insert(sprite.substr(sprite.find('_') + 1)); });
        return parts;
    };
    using Parts = std::set<std::string>;
    EXPECT_EQ(partsAt({-1, -1}), (Parts{"Left_Down_Line", "Down_SLine1", "Left_SLine1"}));
    EXPECT_EQ(partsAt({0, -1}), Parts{"Down_Line"});
    // The hole itself has solid cells on all sides and draws the four inner corners; the cell
    // below it draws just its lower edge.
    EXPECT_EQ(partsAt({0, 0}), (Parts{"Left_Up_Line_N", "Right_Up_Line_N", "Left_Down_Line_N", "Right_Down_Line_N"}));
}

TEST_F(QueriesTest, KindsCanBeAddedAndPiecesCopied) {
    ElementConfig::Instance().AddElementPrefabInfo(500, {.elementLevel = 3, .isBlocked = true});
    ElementConfig::Instance().AddElementPrefabInfo(400, {});
    ElementConfig::Instance().SortElementPrefabsByType();
    // Kind 400 was added after 500 and comes first through the sort.
    EXPECT_EQ(ElementConfig::Instance().elementPrefabsConfig.front().type, 400);
    EXPECT_EQ(ElementGenerator::CreateObj(ElementType::FlyBomb)->GetInChildren<engine::SpriteRenderer>()->sprite,
              ElementConfig::Instance().ElementPictures().at(ElementType::FlyBomb));
    EXPECT_FALSE(ElementGenerator::CreateObj(ElementType::AreaBomb));
    BoardUnderTest board("500 A");
    const engine::Ref<Element> added = board.At(0, 0).element;
    // Lowers the level from 3 to 2 before copying, so the copy shows whether it took over the
    // present state or started afresh from the table.
    added->behaviour->Downgrade(false);
    const engine::Ref<Element> copy = ElementGenerator::DeepClone(*added);
    EXPECT_EQ(copy->color, 499);
    EXPECT_TRUE(copy->behaviour->isBlocked && copy->behaviour->elementLevel == 2);
    // The added kind brings no coins, so the sum is that of the bomb.
    EXPECT_EQ(ProcessTool::GetAllCoin(std::vector{&board.At(0, 0), &board.At(1, 0)}),
              ProcessTool::GetCoinNumByBombType(ElementType::AreaBomb));
    board.At(0, 0).InsertStandardElement(ElementGenerator::CreateNoInit(board.board(), 0, 1));
    // The new piece took the cell, and the old one is gone although a Ref to it was kept.
    EXPECT_FALSE(added);
    EXPECT_EQ(ProcessTool::GetAllCoin({ElementType::AreaBomb, ElementType::Shell}),
              ProcessTool::GetCoinNumByBombType(ElementType::AreaBomb));
    // Once the placeholder is removed, the cell is drawn as s.
    Match3Logic::RemoveNoInit(board.At(0, 0).element);
    EXPECT_EQ(board.Drawing(), board.Tidy("s A"));
}

}  // namespace Match3Core
