#include <gtest/gtest.h>

#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

struct ClassicGravityTest : testing::Test {
    engine::Application app;
};

TEST_F(ClassicGravityTest, PiecesFallAndSlide) {
    struct Case {
        const char* what;
        const char* before;
        const char* after;
    };
    const Case cases[] = {
        {"straight down, in their order", "r\n g\n .\n .", ".\n.\nr\ng\n"},
        {"onto what lies there", "r\n .\n b", ".\nr\nb\n"},
        {"past what is in the way", "r . #\n g . .", ". . #\ng r .\n"},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(one.before);
        ASSERT_TRUE(board.Settle());
        EXPECT_EQ(board.Drawing(), one.after);
    }
}

}  // namespace QzMatch3
