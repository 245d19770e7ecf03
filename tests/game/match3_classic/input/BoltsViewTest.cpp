#include <span>

#include "engine/render/Graphics.h"
#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/input/CompositeAffector.h"
#include "game/match3_classic/views/ClassicBoardView.h"
#include "tests/engine/EngineTest.h"
#include "tests/game/match3_classic/ClassicBoard.h"

using namespace engine;

namespace QzMatch3 {

namespace {
int WhitePixels(Application& application) {
    application.draw();
    const Bitmap picture = Graphics::Current().TakePicture();
    int count = 0;
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) count += std::ranges::min(std::span(picture.At(x, y), 3)) > 240;
    return count;
}
}  // namespace

/// The picture stays in the build folder, to be looked at.
TEST(ClassicBoltsPicture, ARocketAndABombReachOverTheBoard) {
    Application application({.pictures = true, .width = 640, .height = 360});
    ClassicBoard board("r g b y p\n y p r g b\n g - B p r\n p r g b y\n b y p r g", ClassicBoard::WithoutGravity,
                       {.randomSeed = 1});
    World::Current().BuildLayout(*Layout::Parse("Scene\n  Eye at=0,0,-10\n    .Camera\n  Board : ClassicBoard", "test"),
                                 nullptr);
    FindFirst<ClassicBoardView>()->Show(board.game);
    FindFirst<PlayerInput>()->Init(*board.game);
    application.Step();
    const int without = WhitePixels(application);

    CompositeAffector::InitArguments mix{.game = board.game.Get()};
    mix.AddSwipedSlot(board.At(1, 2)).SetMix(board.At(2, 2));
    CompositeAffector preview;
    preview.Init(std::move(mix));
    preview.OnUpdate({.deltaTime = 1});
    EXPECT_GT(WhitePixels(application), without + 300);
    EXPECT_TRUE(application.SavePicture("bolts.png"));
    preview.Clear();

    const Ref<LightingBolt> plain = PieceFactories::CreateLightingBolt(*board.game);
    plain->Init(board.At(0, 0), board.At(4, 4));
    EXPECT_GT(WhitePixels(application), without + 50);
}

}  // namespace QzMatch3
