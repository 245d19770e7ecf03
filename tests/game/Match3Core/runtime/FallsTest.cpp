#include <gtest/gtest.h>

#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

struct FallsTest : testing::Test {
    engine::Application app;
};

struct Fall {
    const char* name;
    const char* before;
    const char* after;
};


TEST_F(FallsTest, PiecesComeToRestWhereTheyShould) {
    const Fall table[] = {
        {"a gap draws the column down", R"(r
                                           g
                                           .
                                           b)", R"(s
                                                   r
                                                   g
                                                   b)"},
        {"around a hole", R"(r g b
                             . # y
                             . . r)", R"(s g s
                                         s # b
                                         r y r)"},
    };
    for (const Fall& fall : table) {
        SCOPED_TRACE(fall.name);
        BoardUnderTest board(fall.before);
        EXPECT_TRUE(board.Settle());
        EXPECT_EQ(board.Drawing(), board.Tidy(fall.after));
    }
}

}  // namespace Match3Core
