/*
 * Plays the tutorial of several levels as a player would, with taps and drags on the board, and
 * checks that its steps advance, adapt or vanish as they should. A test enters a level, waits
 * until the guide lets the player move, reads the step shown and carries it out. Other tests
 * disturb this with resized windows, closed tips, a removed guide or a sudden win. The last one
 * examines the triangles of the dark mask without any level.
 */
#include "engine/render/Graphics.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/tutorial/GuideConfig.h"
#include "tests/game/Match3Core/ui/LevelFixture.h"

namespace Match3Core {

struct GuideTest : LevelFixture {
    static Guide& Teacher() { return *engine::FindFirst<Guide>(); }
    /// Until the player may move, with or without help.
    bool WaitFor(bool guided) {
        // Gives up after 40 seconds and returns false, so callers have to check the result.
        return game->RunUntil([=] { return Logic().isUserCanPlay && Logic().isGuiding == guided; }, 40);
    }
    void Swap(IntVector2 from, IntVector2 to) {
        TapCell(from);
        TapCell(to);
    }
    /// Does what a step asks for.
    void Follow(GuideStep step) {
        // A launch is made like a swap, and a tap lesson needs two taps on the same cell. A cross
        // is a swap with the neighbour one higher in y. Lessons that ask for no move are left to
        // pass on their own within 6.2 seconds.
        switch (step.lesson) {
            case Lesson::Swap:
            case Lesson::Launch: return Swap(step.from, step.to);
            case Lesson::Tap: return Swap(step.from, step.from);
            case Lesson::Cross: return Swap(step.from, step.from + IntVector2{0, 1});
            case Lesson::Choose:
                ASSERT_TRUE(Tap(fmt::format("BoosterCells/{}/Toggle", engine::NameOf(step.booster))));
                return game->Run(0.2f);
            case Lesson::Use: return TapCell(step.from);
            default: game->Run(6.2f);
        }
    }
};

// The parameter is the number of the level whose script is played.
struct EveryScript : GuideTest, testing::WithParamInterface<int> {};

TEST_P(EveryScript, RunsThroughWhenItsMovesAreMade) {
    ASSERT_TRUE(Enter(GetParam(), true));
    engine::Ref<engine::Sprite> promised;  // by the picture of the last step
    // Scripts of levels 1 to 5 have four steps here, the later ones two.
    for (int step = 1; step <= (GetParam() <= 5 ? 4 : 2); ++step) {
        ASSERT_TRUE(WaitFor(true)) << "before step " << step;
        ASSERT_EQ(Teacher().Step, step);
        const GuideStep shown = *Teacher().Shown();
        // A swap may show in its sign which piece it makes. The next step must then start from a
        // cell that really holds that piece.
        if (promised)
            EXPECT_EQ(GeneralConfig::Picture(Logic().currentBoard->GetCell(shown.from)->element->type), promised);
        const auto bubble = (Teacher().*shown.picture)->FindBelow("Makes/Sign/Icon");
        // Without such a sign, or after another kind of lesson, nothing is promised and the next
        // comparison is skipped.
        promised = bubble && shown.lesson == Lesson::Swap ? bubble->Get<engine::Image>()->sprite : nullptr;
        Follow(shown);
    }
    game->Run(5);
    EXPECT_FALSE(Logic().isGuiding);
}
INSTANTIATE_TEST_SUITE_P(Guide, EveryScript, testing::Values(1, 2, 3, 4, 5, 8, 25, 32));

TEST_F(GuideTest, ADoubleClickEndsOnlyOneNote) {
    ASSERT_TRUE(Enter(1, true));
    for (int swap = 0; swap < 2; ++swap) {
        ASSERT_TRUE(WaitFor(true));
        Follow(*Teacher().Shown());
    }
    ASSERT_TRUE(WaitFor(true));
    game->Run(1);
    ASSERT_EQ(Teacher().Shown()->lesson, Lesson::Goals);
    for (int press = 0; press < 2; ++press) {
        // A drag that ends where it began is a short press. The first press closes the note on
        // goals; the second comes so soon after it that the note on moves must stay.
        engine::Input::Drag({300, 300}, {300, 300}, 0.05f);
        game->Run(0.4f);
    }
    ASSERT_TRUE(Teacher().Shown());
    EXPECT_EQ(Teacher().Shown()->lesson, Lesson::Moves);
}

TEST_F(GuideTest, ClosedCellsDoNotAnswerAndWhatCannotBeDoneAnyMoreIsPassedOver) {
    ASSERT_TRUE(Enter(2, true));
    Swap({3, 2}, {4, 2});
    // The guide still blocks these cells, so the same swap counts only after the tip is closed.
    EXPECT_EQ(Logic().TotleMoveCount(), 0);
    ASSERT_TRUE(Tap("TipArea/CloseControl"));
    Swap({3, 2}, {4, 2});  // makes the piece of the third step; that of the second does not exist
    ASSERT_TRUE(WaitFor(true));
    // Step 2 lacks its piece and the piece of step 3 has been made already, so both are skipped.
    EXPECT_EQ(Teacher().Step, 4);

    engine::Destroy(engine::Ref<engine::Component>(&Teacher()));
    game->Step();
    EXPECT_FALSE(Logic().isGuiding) << "it leaves nothing behind";
}

TEST_F(GuideTest, ADragMayLeaveTheOpeningAndClosesTheStep) {
    ASSERT_TRUE(Enter(1, true) && WaitFor(true));
    const auto place = [](IntVector2 cell) {
        const auto ground = engine::FindObject(fmt::format("bg_{}_{}", cell.x, cell.y));
        return engine::Vec2(Match3Entry::MainCamera()->ToScreen(ground->Position()));
    };
    game->Run(0.5f);
    // The finger goes from one cell to the next, and the swap must still reach the board and
    // finish step 1.
    engine::Input::Drag(place({2, 5}), place({3, 5}));
    EXPECT_TRUE(game->RunUntil([] { return Teacher().Step > 1; }, 10));
}

TEST_F(GuideTest, AStepStaysOnItsCellsWhenTheWindowChanges) {
    ASSERT_TRUE(Enter(1, true) && WaitFor(true));
    game->Run(0.5f);
    // The windows are nearly square, very wide and tall, so both the scale and the placement of
    // the board change.
    for (const engine::Vec2 window : {engine::Vec2(1000, 900), {2200, 900}, {600, 1100}}) {
        engine::Graphics::Current().Resize(int(window.x), int(window.y));
        game->Run(0.2f);
        const GuideMask& mask = *Teacher().collider;
        const GuideStep step = *Teacher().Shown();
        for (const IntVector2 cell : {step.from, step.to}) {
            const auto ground = engine::FindObject(fmt::format("bg_{}_{}", cell.x, cell.y));
            // The cell's place is worked out anew for every window and must fall into an opening
            // of the mask.
            const engine::Vec2 place(Match3Entry::MainCamera()->ToScreen(ground->Position()));
            EXPECT_TRUE(mask.IsOpenAt(engine::Interface::ToLocal(mask.GetObject(), place))) << window.x;
        }
        const engine::Rect veil = mask.LocalRect();
        // Two opposite corners, one pixel inside the window, show that the veil still reaches over
        // all of it.
        for (const engine::Vec2 corner : {engine::Vec2(1), window - 1.f})
            EXPECT_TRUE(veil.Contains(engine::Interface::ToLocal(mask.GetObject(), corner))) << window.x;
    }
    Follow(*Teacher().Shown());
    EXPECT_TRUE(game->RunUntil([] { return Teacher().Step > 1; }, 10));
}

TEST_F(GuideTest, TheLevelStaysDarkFromOneNoteToTheNext) {
    ASSERT_TRUE(Enter(1, true));
    for (int step = 1; step < 3; ++step) {
        ASSERT_TRUE(WaitFor(true));
        Follow(*Teacher().Shown());
    }
    ASSERT_TRUE(WaitFor(true));
    game->Run(0.5f);
    // The wait ends at the next step or at the first fading of the mask, whichever comes first.
    // The two checks after it tell which one it was.
    ASSERT_TRUE(game->RunUntil([] { return Teacher().Step > 3 || Teacher().collider->color.a < 1; }, 7));
    EXPECT_EQ(Teacher().Step, 4);
    EXPECT_EQ(Teacher().collider->color.a, 1);
}

TEST_F(GuideTest, AStepGoesWhenTheLevelIsDecided) {
    const auto isGone = [] { return !Teacher().hand->GetObject().IsActive() && !Teacher().TipArea->IsActive(); };
    ASSERT_TRUE(Enter(1, true) && WaitFor(true));
    ASSERT_FALSE(isGone());
    Level().WinNow();  // as a tester does
    // No frame runs after the win, so hand and tip have to be hidden at once.
    EXPECT_TRUE(isGone());
}

TEST(GuideMask, IsDarkButForItsWindows) {
    // The using declaration makes the protected Build reachable, and the pointer taken through
    // Probe still fits a plain GuideMask.
    struct Probe : GuideMask {
        using GuideMask::Build;
    };
    engine::Application app;
    const auto object = engine::NewObject("Mask");
    const auto mask = object->Add<GuideMask>();
    object->SetSize({1000, 1000});
    // The two windows meet at x = 100 and together are 200 wide.
    mask->Open({{{0, 0}, {100, 100}}, {{100, 0}, {100, 100}}});
    engine::Mesh mesh;
    ((*mask).*&Probe::Build)(mesh);

    const auto isCovered = [&](engine::Vec2 point) {
        for (size_t i = 0; i < mesh.indices.size(); i += 3) {
            int sides = 0;
            for (size_t k = 0; k < 3; ++k) {
                const engine::Vec2 from(mesh.vertices[mesh.indices[i + k]].position),
                    to(mesh.vertices[mesh.indices[i + (k + 1) % 3]].position);
                // Counts the edges that have the point on one particular side. A count of 0 or 3
                // means the same side of all edges, so the point is inside, whichever way the
                // triangle winds.
                sides += (to.x - from.x) * (point.y - from.y) > (to.y - from.y) * (point.x - from.x);
            }
            if (sides % 3 == 0) return true;
        }
        return false;
    };
    EXPECT_TRUE(isCovered({-300, 41}));
    EXPECT_TRUE(isCovered({1, 2})) << "an outer corner is round";
    EXPECT_FALSE(isCovered({50, 41}));
    // This point lies in the first window's corner beside the second one. It would be dark if each
    // window had its own rounded corners.
    EXPECT_FALSE(isCovered({99, 2})) << "windows that touch are one";
}

}  // namespace Match3Core
