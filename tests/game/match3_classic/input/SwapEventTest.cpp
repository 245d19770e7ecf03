#include "game/match3_classic/input/Match3SwapActionEvent.h"
#include "tests/game/framework/FrameworkTest.h"
#include "tests/game/match3_classic/ClassicBoard.h"
#include "tests/game/match3_classic/input/Finger.h"

using namespace engine;

namespace QzMatch3 {

namespace {
struct Listener : Managed {
    int swaps = 0;
    void OnSwap(Match3SwapActionEvent&) { ++swaps; }
};
}  // namespace

using ClassicSwapEvent = FrameworkTest;

TEST_F(ClassicSwapEvent, TheGameHearsOnceOfEachSwapThatAFingerAsksFor) {
    StartModules<>();
    const Ref<Listener> listener = Make<Listener>();
    GameModule::Event->Subscribe(listener.Get(), &Listener::OnSwap);
    struct Case {
        const char* what;
        IntVector2 cell;
        Vec2 way;
        int swaps;
    };
    const Case cases[] = {
        {"a match", {1, 1}, {0, -1}, 1},
        {"a swap to nothing", {1, 1}, {-1, 0}, 1},
        {"a tap", {3, 0}, {0, 0}, 0},
        {"a powerup towards a box", {3, 0}, {0, 1}, 0},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        listener->swaps = 0;
        ClassicBoard board("b r g yx\n r g r B", ClassicBoard::WithoutGravity);
        Finger finger(*board.game);
        finger.Press(one.cell);
        board.Step();
        finger.Drag(one.way);
        board.Run(0.5f);
        finger.Lift();
        board.Run(0.5f);
        app.Step();
        EXPECT_EQ(listener->swaps, one.swaps);
    }
}

}  // namespace QzMatch3
