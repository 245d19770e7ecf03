#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

namespace {
std::string Cells(const Slots& slots) {
    std::string text;
    for (const Slot* slot : slots) text += slot ? fmt::format("{}{} ", slot->position.x, slot->position.y) : "none ";
    return text;
}
}  // namespace

struct ClassicGeometry : testing::Test {
    engine::Application app;
    ClassicBoard board{"r g b y\n g b # r\n b y r g", &ClassicBoard::WithoutGravity};
    Match3Game& game = *board.game;
};

TEST_F(ClassicGeometry, AreasEndAtTheEdgesAndPassOverHoles) {
    const std::pair<Slots, const char*> cases[] = {
        {game.GetArea({3, 2}, 1), "22 31 32 "},
        {game.GetCross({0, 0}, 0), "00 01 02 10 20 30 "},
        {game.GetAreaOfEffect(ChipType::Bomb, {0, 0}), "00 01 02 10 11 20 "},
        {game.GetAreaOfEffect(ChipType::SeekingMissle, {1, 1}), "01 10 11 12 "},
        {game.GetAreaOfEffect(ChipType::HorizontalRocket, {1, 1}), "01 11 31 "},
        {game.GetAreaOfEffect(ChipType::DiscoBall, {1, 1}), ""},
        {{game.LastSlotOnDirection(&board.At(1, 1), IntVector2::right)}, "31 "},
        {{game.FirstSlotOnDirection({2, 1}, IntVector2::up)}, "22 "},
        {{game.FirstSlotOnDirection({1, 1}, IntVector2::zero)}, "none "},
    };
    for (const auto& [slots, cells] : cases) EXPECT_EQ(Cells(slots), cells);
    EXPECT_EQ(board.board.DistanceOutsideBoard({-2, 1}), 2);
    EXPECT_EQ(board.board.DistanceOutsideBoard({4, 5}), 3);
}

TEST_F(ClassicGeometry, APointBetweenTwoCellsBelongsToOneOfThem) {
    const auto after = [&](int column) { return game.LocalPositionOfCenter({column, 0}) + engine::Vec2(0.5f, 0); };
    EXPECT_EQ(game.BoardPositionFromLocalPosition(after(1)).x, 1);
    EXPECT_EQ(game.ClosestBoardPositionFromLocalPosition(after(1)).x, 2);
    EXPECT_EQ(game.BoardPositionFromLocalPositionRound(after(1)).x, 2);
    EXPECT_EQ(game.BoardPositionFromLocalPositionRound(after(2)).x, 2) << "the even one";
}

TEST_F(ClassicGeometry, OneLockOrAllOfThemLeaveTheWholeBoard) {
    LockContainer locks;
    Lock& first = locks.NewLock(Flag::isSlotMatchingSuspended);
    game.AddLockToAllSlots(first);
    game.AddLockToAllSlots(locks.NewLock(Flag::isSlotGravitySuspended));
    game.RemoveLockFromAllSlots(first);
    for (const Slot* slot : game.GetAllPlayingSlots())
        EXPECT_TRUE(!slot->isSlotMatchingSuspended() && slot->isSlotGravitySuspended());
    game.ClearSlotLocks();
    for (const Slot* slot : game.GetAllPlayingSlots()) EXPECT_FALSE(slot->isSlotGravitySuspended());
}

}  // namespace QzMatch3
