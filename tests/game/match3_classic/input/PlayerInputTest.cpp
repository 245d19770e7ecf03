#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Touches.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/views/ClassicBoardView.h"
#include "tests/engine/EngineTest.h"
#include "tests/game/match3_classic/ClassicBoard.h"

using namespace engine;

namespace QzMatch3 {

struct FingerOnTheBoard : EngineTest {
    FingerOnTheBoard() { Single<Touches>(); }  // otherwise the first button brings it
    void Show(std::string_view drawing) {
        board.emplace(drawing, &ClassicBoard::WithoutGravity, Match3GameParams{.randomSeed = 1});
        ShowBoard();
    }
    void ShowBoard() {
        if (scene) Destroy(scene);
        scene = app.world->BuildLayout(
            *Layout::Parse("Scene\n  Eye at=0,0,-10\n    .Camera\n  Board : ClassicBoard", "test"), nullptr);
        FindFirst<ClassicBoardView>()->Show(board->game);
        FindFirst<PlayerInput>()->Init(*board->game);
        Frames(2);
    }
    void Frames(int count) {
        while (count-- > 0) {
            app.Step();
            board->game->Update(1 / 60.f);
        }
    }
    Vec2 PixelOf(float x, float y) const { return Vec2(Camera::Main()->ToScreen(Vec3(x, y, 0))); }
    /// From the middle of a cell.
    void Drag(int x, int y, Vec2 way) {
        const Vec2 from = board->At(x, y).localPositionOfCenter();
        Input::Drag(PixelOf(from.x, from.y), PixelOf(from.x + way.x, from.y + way.y));
        Frames(90);
    }
    std::optional<ClassicBoard> board;
    Ref<Object> scene;
};

TEST_F(FingerOnTheBoard, ADragSwapsWhenItIsLongAndStraight) {
    const std::string before = "r g b\nb r r\ng y g\ny g y\n";  // r down makes three; other moves are left then
    struct Case {
        const char* name;
        Vec2 way;
        int moves;
    };
    for (const Case& one :
         {Case{"straight", {0.1f, -0.8f}, 1}, Case{"short", {0, -0.4f}, 0}, Case{"askew", {0.6f, -0.8f}, 0},
          Case{"no match", {0.8f, 0}, 0}, Case{"off the board", {-0.8f, 0}, 0}}) {
        SCOPED_TRACE(one.name);
        Show(before);
        Drag(0, 3, one.way);
        EXPECT_EQ(board->board.userMovesCount, one.moves);
        if (one.moves)
            EXPECT_EQ(board->Drawing(), "b g b\n. . .\ng y g\ny g y\n");
        else
            EXPECT_EQ(board->Drawing(), before);
        for (const Slot* slot : board->game->GetAllPlayingSlots()) {
            EXPECT_EQ(slot->LockCount(), 0);
            if (slot->chip())
                EXPECT_LT(glm::distance(slot->chip()->transform.localPosition, slot->localPositionOfCenter()), 1e-4f);
        }
    }
}

TEST_F(FingerOnTheBoard, AMoveThatIsTaughtCanBeMadeFromEitherSide) {
    for (const bool isUpwards : {false, true}) {
        Show("r g b\nb r r\ng y g\ny g y");
        board->game->level.tutorialMatches = {{.isEnabled = true,
                                               .matchingSlots = {{0, 2}, {1, 2}, {2, 2}},
                                               .slotToSwipe = {0, 3},
                                               .exchangeSlot = {0, 2}}};
        Frames(20);
        ASSERT_TRUE(board->game->isTutorialActive());
        isUpwards ? Drag(0, 2, {0, 0.8f}) : Drag(0, 3, {0, -0.8f});
        EXPECT_EQ(board->board.userMovesCount, 1) << isUpwards;
    }
}

TEST_F(FingerOnTheBoard, ABeltMovesBetweenTwoMovesThatAreTaught) {
    board.emplace(
        "r g b\nb r r\ng y g\ny g y\nb p b",
        [](LevelDefinition& level) {
            ClassicBoard::WithoutGravity(level);
            for (int x = 0; x < 3; ++x) {
                level.GetSlot({x, 0})->isPartOfConveyor = true;
                level.GetSlot({x, 0})->conveyorDirection = IntVector2::right;
            }
            level.tutorialMatches = {{.isEnabled = true,
                                      .matchingSlots = {{0, 3}, {1, 3}, {2, 3}},
                                      .slotToSwipe = {0, 4},
                                      .exchangeSlot = {0, 3}},
                                     {.isEnabled = true,
                                      .matchingSlots = {{0, 2}, {1, 2}, {2, 2}},
                                      .slotToSwipe = {1, 1},
                                      .exchangeSlot = {1, 2}}};
        },
        Match3GameParams{.randomSeed = 1});
    ShowBoard();
    Drag(0, 4, {0, -0.8f});
    ASSERT_EQ(board->board.userMovesCount, 1);
    Frames(240);
    EXPECT_TRUE(board->Drawing().ends_with("b b p\n"));
    ASSERT_TRUE(board->game->isTutorialActive());
    Drag(1, 1, {0, 0.8f});
    EXPECT_EQ(board->board.userMovesCount, 2);
}

TEST_F(FingerOnTheBoard, ATapSetsAPowerupOffAndLeavesOthersAlone) {
    Show("r g b\nb - r");
    Drag(0, 1, {0, 0});
    EXPECT_EQ(board->board.userMovesCount, 0);
    Drag(1, 0, {0, 0});
    EXPECT_EQ(board->board.userMovesCount, 1);
    EXPECT_TRUE(board->Drawing().ends_with("\n. . .\n"));
}

TEST_F(FingerOnTheBoard, APressElsewhereByTheBackKeyIsNoDrag) {
    Show("r g b\nb r r\ng y g\ny g y");
    const Vec2 from = board->At(0, 3).localPositionOfCenter(), button = PixelOf(from.x, from.y - 4);
    Input::Drag(PixelOf(from.x, from.y), PixelOf(from.x, from.y), 0.7f);
    Frames(20);
    EXPECT_TRUE(board->game->isInputActive);
    Input::TapAt(button);  // with the same finger, as the key does it
    Frames(90);
    EXPECT_EQ(board->board.userMovesCount, 0);
}

TEST_F(FingerOnTheBoard, WhoIsQuickMakesTwoMovesButOneInADuel) {  // there the other car answers each
    for (const bool isDuel : {false, true}) {
        Show("r g b g b y\nb r r y g g\nr y g b r y\nr y y p b g\ng p y b r y");  // the first move makes a powerup
        board->game->initParams.isSeasonGame = isDuel;
        for (int x : {0, 3}) {
            const Vec2 from = board->At(x, 4).localPositionOfCenter();
            Input::Drag(PixelOf(from.x, from.y), PixelOf(from.x, from.y - 0.8f), 0.05f);
            Frames(6);
        }
        Frames(90);
        EXPECT_EQ(board->board.userMovesCount, isDuel ? 1 : 2);
    }
}

TEST_F(FingerOnTheBoard, AFingerThatComesDuringAShuffleMovesNothingAfterIt) {
    Show("r g b y\ng b y r\nb y r g\ny r g b");  // without any move
    board->game->isInputActive = false;
    Frames(2);
    ASSERT_TRUE(board->board.isShufflingBoard);
    const Vec2 at = board->At(1, 1).localPositionOfCenter();
    Input::Drag(PixelOf(at.x, at.y), PixelOf(at.x, at.y), 3);
    Frames(120);
    EXPECT_FALSE(board->board.isShufflingBoard);
    EXPECT_FALSE(board->game->isInputActive);
}

TEST_F(FingerOnTheBoard, TheCornerOfALargeBoardCanBeTouched) {
    Show("r b r g b r g b r g b r g b\n- g b r g b r g b r g b r g");
    Drag(0, 0, {0, 0});
    EXPECT_EQ(board->board.userMovesCount, 1);
}

}  // namespace QzMatch3
