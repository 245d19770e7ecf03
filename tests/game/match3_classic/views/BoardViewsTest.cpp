#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "game/match3_classic/model/Blockers.h"
#include "game/match3_classic/views/BoardParts.h"
#include "game/match3_classic/views/CameraShaker.h"
#include "game/match3_classic/views/ClassicBoardView.h"
#include "game/match3_classic/views/pieces/IceBehaviour.h"
#include "tests/engine/EngineTest.h"
#include "tests/game/match3_classic/ClassicBoard.h"

using namespace engine;

namespace QzMatch3 {

struct BoardViews : EngineTest {
    Ref<Object> Show(ClassicBoard& board) {
        const auto scene = app.world->BuildLayout(*Layout::Parse("Board\n  .ClassicBoardView", "test"), nullptr);
        scene->Get<ClassicBoardView>()->Show(board.game);
        app.Step();
        return scene;
    }
};

TEST_F(BoardViews, SnowIsOneShapeWithAHoleAndShrinksWithItsCells) {
    ClassicBoard board("rs gs bs \n gs b rs \n bs rs gs", &ClassicBoard::WithoutGravity);
    const auto scene = Show(board);
    const Ref<Object> cover = scene->FindBelow("Snow/Cover");
    const auto mesh = [&]() -> const Mesh& { return cover->Get<BorderTilemapRenderer>()->mesh; };
    const auto isCovered = [&](Vec2 at) {
        for (size_t i = 0; i + 3 < mesh().vertices.size(); i += 4) {
            const Vec2 low(mesh().vertices[i].position), high(mesh().vertices[i + 2].position);
            if (at.x > low.x && at.y > low.y && at.x < high.x && at.y < high.y) return true;
        }
        return false;
    };
    for (const auto& slot : board.board.slots)
        for (const Vec2 quarter : {Vec2(-0.25f), Vec2(0.25f), Vec2(-0.25f, 0.25f), Vec2(0.25f, -0.25f)})
            EXPECT_EQ(isCovered(slot->localPositionOfCenter() + quarter), !(slot->position == IntVector2{1, 1}))
                << slot->position.ToString();

    board.At(0, 0).GetSlotComponent<SnowCover>()->RemoveFromGame();
    app.Step();
    EXPECT_FALSE(isCovered(board.At(0, 0).localPositionOfCenter() + 0.25f));
    EXPECT_TRUE(isCovered(board.At(1, 0).localPositionOfCenter() + 0.25f));

    for (const auto& slot : board.board.slots)
        if (auto* snow = slot->GetSlotComponent<SnowCover>()) snow->RemoveFromGame();
    app.Step();
    EXPECT_FALSE(cover->IsActive());
}

TEST_F(BoardViews, AHoleBesideTheBeltsIsSeenThoughItHasNoSlot) {
    ClassicBoard board("r g b \n g _ r \n b rh g", &ClassicBoard::WithoutGravity);
    ASSERT_FALSE(board.game->GetSlot({1, 1}));
    const Mesh& pit = Show(board)->GetInChildren<Transports>()->conveyorHoleRenderer->mesh;
    std::vector<IntVector2> holes;
    for (size_t i = 0; i + 3 < pit.vertices.size(); i += 4) {
        const Vec2 middle = Vec2(pit.vertices[i].position + pit.vertices[i + 2].position) * 0.5f;
        const IntVector2 cell = board.game->ClosestBoardPositionFromLocalPosition(middle);
        if (!std::ranges::count(holes, cell)) holes.push_back(cell);
    }
    EXPECT_THAT(holes, testing::UnorderedElementsAre(IntVector2{1, 0}, IntVector2{1, 1}));
}

/// New chips enter from above, pipes lead past a gap, and a belt carries pieces out at one end and in at the other.
TEST_F(BoardViews, PiecesThatComeOrGoAreSeenOnlyInsideTheBoard) {
    struct Case {
        const char *name, *drawing;
        void (*change)(LevelDefinition&);
        size_t pipes;
    };
    for (const Case& one : {Case{"pipe", ".* .*<1 \n . # \n r g>1", nullptr, 2},
                            Case{"belt", "r* g* b* \n b r r \n y y g",
                                 [](LevelDefinition& level) {
                                     for (int x = 0; x < 3; ++x) {
                                         level.GetSlot({x, 0})->isPartOfConveyor = true;
                                         level.GetSlot({x, 0})->conveyorDirection = IntVector2::right;
                                     }
                                 },
                                 2}}) {
        SCOPED_TRACE(one.name);
        ClassicBoard board(one.drawing, one.change);
        const Transports& transports = *Show(board)->GetInChildren<Transports>();
        EXPECT_EQ(transports.pipes.size(), one.pipes);
        const auto isOnBoard = [&](Vec2 place) {
            return board.game->GetSlot(board.game->ClosestBoardPositionFromLocalPosition(place)) != nullptr;
        };
        board.game->StartGame();
        board.Swap(0, 2, IntVector2::down);
        int seenInWindow = 0;
        for (int step = 0; step < 300; ++step) {
            board.Step();
            for (const Slot* slot : board.game->GetAllPlayingSlots()) {
                if (!slot->chip()) continue;
                const auto window = transports.WindowOf(*slot->chip());
                seenInWindow += window.has_value();
                if (window)
                    EXPECT_TRUE(isOnBoard(*window)) << "a window is a cell of the board";
                else
                    for (const Vec2 end : {Vec2(0, 0.45f), Vec2(0, -0.45f), Vec2(0.45f, 0), Vec2(-0.45f, 0)})
                        EXPECT_TRUE(isOnBoard(slot->chip()->transform.localPosition + end))
                            << "all of it is seen, so all of it lies on cells";
            }
        }
        EXPECT_GT(seenInWindow, 10);
    }
}

TEST_F(BoardViews, IceThatBreaksGivesItsChipBackToSight) {
    ClassicBoard board("ri2 g b", &ClassicBoard::WithoutGravity);
    const auto scene = Show(board);
    const auto ice = scene->GetInChildren<IceBehaviour>();
    ASSERT_TRUE(ice);
    ice->graphics.back().isChipActive = false;  // this one draws the chip itself
    ice->ResetVisually();
    app.Step();
    const auto chip = board.At(0, 0).chip()->GetComponentBehaviour<PieceView>();
    const auto layer = ice->graphics.back().levels.back();
    EXPECT_TRUE(layer->IsActive());
    EXPECT_FALSE(chip->GetObject().IsActive());
    board.At(0, 0).GetSlotComponent<IceBlocker>()->RemoveFromGame();
    EXPECT_FALSE(layer->IsActive());
    EXPECT_TRUE(chip->GetObject().IsActive());
}

TEST_F(BoardViews, ACameraStandsWhereItStoodAfterAllShakes) {
    const auto eye = app.world->BuildLayout(*Layout::Parse("Eye at=1,2,-10\n  .Camera", "test"), nullptr);
    Match3Settings::CameraShakeSettings shake{
        .magnitude = 1, .roughness = 15, .fadeInTime = 0.05f, .fadeOutTime = 0.3f, .posInfluence = Vec3(0.2f, 0.2f, 0)};
    float farthest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        if (frame == 0 || frame == 8) CameraShaker::Shake(shake, 1);
        app.Step();
        farthest = std::max(farthest, glm::distance(eye->LocalPosition(), Vec3(1, 2, -10)));
    }
    EXPECT_GT(farthest, 0.03f);
    EXPECT_LT(glm::distance(eye->LocalPosition(), Vec3(1, 2, -10)), 1e-4f);
}

TEST_F(BoardViews, ArrowsRunOffACellFromWhichPiecesJumpOrLeave) {
    ClassicBoard board("r g \n # b \n y r!", [](LevelDefinition& level) {
        ClassicBoard::WithoutGravity(level);
        level.GetSlot({0, 2})->gravitySettings = {.down = true, .canJumpWithGravity = true};
    });
    const auto arrows = Show(board)->GetInChildren<Transports>()->GetObject().GetAllInChildren<JumpRampBehaviour>();
    ASSERT_EQ(arrows.size(), 1u);
    const auto strip = arrows[0]->spriteMesh;
    EXPECT_LT(glm::distance(Vec2(strip->Position()), board.At(0, 2).localPositionOfCenter() - Vec2(0, 0.66f)), 1e-4f);
    const Vec2 before = strip->mesh.vertices[0].uv;
    app.Run(0.1f);
    EXPECT_NE(strip->mesh.vertices[0].uv, before);
}

TEST_F(BoardViews, BuriedElementsLieInOneHoleEvenWhereThereIsNoSlot) {
    ClassicBoard board("r g # \n b rl g", [](LevelDefinition& level) {
        ClassicBoard::WithoutGravity(level);
        level.burriedElements.elements.push_back({.position = {1, 1}, .size = {2, 2}});
    });
    const Mesh& pit = Show(board)->FindBelow("Slates/Pit")->Get<BorderTilemapRenderer>()->mesh;
    EXPECT_TRUE(std::ranges::any_of(pit.vertices, [](const Vertex& one) {
        return one.position.x > 0.5f && one.position.y > 0.5f;
    })) << "the upper right cell";
}

TEST_F(BoardViews, PipesSwellWhileAChipOrAnEmptyBasketPasses) {
    for (const char* drawing : {"# r<1 \n # # \n .>1 #", "# .k<1 \n # # \n .>1 #"}) {
        SCOPED_TRACE(drawing);
        ClassicBoard board(drawing);
        const Transports& transports = *Show(board)->GetInChildren<Transports>();
        ASSERT_EQ(transports.pipes.size(), 2u);
        const auto swelling = [&](size_t pipe) { return transports.pipes[pipe].view->scaler->LocalScale().x; };
        board.game->StartGame();
        Vec2 most(0);
        for (int step = 0; step < 90; ++step) {
            board.Step();
            app.Step();
            most = glm::max(most, Vec2(swelling(0), swelling(1)));
        }
        EXPECT_EQ(most, Vec2(PipeSettings::Get().pipeScale));
        EXPECT_EQ(Vec2(swelling(0), swelling(1)), Vec2(1));
    }
}

TEST_F(BoardViews, ABasketInAPipeIsCutToTheCellThatItLeavesAndThenToTheOneItReaches) {
    ClassicBoard board("# .k<1 \n # # \n .>1 #");
    const Transports& transports = *Show(board)->GetInChildren<Transports>();
    const BasketBlocker& basket = *board.At(1, 2).GetSlotComponent<BasketBlocker>();
    board.game->StartGame();
    std::vector<Vec2> windows;
    for (int step = 0; step < 90; ++step) {
        board.Step();
        const auto window = transports.WindowOf(basket);
        if (window && (windows.empty() || windows.back() != *window)) windows.push_back(*window);
    }
    EXPECT_EQ(windows, (std::vector{board.At(1, 2).localPositionOfCenter(), board.At(0, 0).localPositionOfCenter()}));
    EXPECT_FALSE(transports.WindowOf(basket)) << "at rest it is seen whole";
}

TEST_F(BoardViews, TheCapsOfABeltKeepTheirShapeAndStandAtItsEnds) {
    const auto belt = app.world->BuildLayout(*Layout::Parse(R"(
Belt
  .ConveyorBeltSegment tiledSegment=. start=Start end=End
  .TiledSpriteRenderer sprite=classic/belt
  Start scale=3
    .SpriteRenderer sprite=classic/shadow
  End scale=0.2
    .SpriteRenderer sprite=classic/shadow
)",
                                                            "test"),
                                             nullptr);
    const auto segment = belt->Get<ConveyorBeltSegment>();
    segment->Init(3, Vec2(2));
    const Vec2 picture = segment->start->LocalBounds().size;
    const float height = 2 * picture.y / picture.x;
    for (const auto& cap : {segment->start, segment->end})
        EXPECT_LT(glm::distance(picture * Vec2(cap->GetObject().LocalScale()), Vec2(2, height)), 1e-4f);
    EXPECT_NEAR(segment->start->GetObject().LocalPosition().y - height / 2, -1, 1e-4f);
    EXPECT_NEAR(segment->end->GetObject().LocalPosition().y + height / 2, 6, 1e-4f);
}

TEST(BoardPicture, EachChipIsDrawnInItsColourOnItsCell) {
    Application app({.pictures = true, .width = 192, .height = 64});
    const auto scene = app.world->BuildLayout(
        *Layout::Parse("Board\n  .ClassicBoardView\n  Eye at=0,0,-10 tag=MainCamera\n    .Camera size=0.5", "test"),
        nullptr);
    ClassicBoard board("r g b", &ClassicBoard::WithoutGravity);
    scene->Get<ClassicBoardView>()->Show(board.game);
    app.Run(0.1f);
    app.draw();
    const Bitmap picture = Graphics::Current().TakePicture();
    for (int cell = 0; cell < 3; ++cell) {
        int sums[3] = {};
        for (int x = 12; x < 52; ++x)
            for (int channel = 0; channel < 3; ++channel) sums[channel] += picture.At(cell * 64 + x, 44)[channel];
        EXPECT_EQ(std::ranges::max_element(sums) - sums, cell);
    }
}

}  // namespace QzMatch3
