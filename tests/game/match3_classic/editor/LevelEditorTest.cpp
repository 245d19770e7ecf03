#include "game/match3_classic/editor/LevelEditorVisualizer.h"

#include "game/match3_classic/model/LevelDrawing.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace QzMatch3 {

struct LevelEditorTest : FrameworkTest {
    Ref<LevelEditorVisualizer> editor;

    LevelEditorTest() {
        const auto levels = LevelDB::instance();
        levels->levels.resize(1);
        LevelDefinition& level = levels->levels.front();
        level = {};
        level.name = "Small";
        LevelDrawing::Draw(level, "?* ?* ?* ?* ?*\n? ? ? ? ?\n? ? ? ? ?\n? ? ? ? ?\n? ? ? ? ?");
        level.goals = {2, {{.itemColor = ItemColor::Red, .collectCount = 12}}};
        app.world->LoadScene("ClassicEditor");
        app.RunUntil([] { return bool(FindFirst<LevelEditorVisualizer>()); }, 5);
        editor = FindFirst<LevelEditorVisualizer>();
        app.Run(0.1f);
    }
};

TEST_F(LevelEditorTest, TheAutomaticPlayerWinsAllGamesAndItsMovesAreCounted) {
    editor->seedField->Set("7");
    editor->repeatField->Set("4");
    editor->ToggleTests();
    std::vector<std::string> seen;
    ASSERT_TRUE(app.RunUntil(
        [&] {
            if (seen.empty() || seen.back() != editor->resultString) seen.push_back(editor->resultString);
            return !editor->lastResult.gameResults.empty();
        },
        60));
    ASSERT_EQ(editor->lastResult.gameResults.size(), 4u);
    const int moves = editor->lastResult.gameResults.front().numberOfMoves;
    EXPECT_GT(moves, 2) << "a loss only means more moves";
    EXPECT_EQ(editor->resultString, fmt::format("{},4\n", moves)) << "equal seeds, equal games";
    EXPECT_THAT(seen, testing::Contains("COMPLETE: 25%"));
    EXPECT_FALSE(editor->isGamePlaying);
    EXPECT_TRUE(editor->container->IsActive());
}

TEST_F(LevelEditorTest, AGameThatIsLeftEndsTheTestsWithoutAResult) {
    editor->watch->Set(true);
    editor->ToggleTests();
    app.Run(0.5f);
    ASSERT_TRUE(editor->isGamePlaying);
    editor->stage->DirectlyExitMatch3Game();
    app.Run(0.5f);
    EXPECT_FALSE(editor->isGamePlaying);
    EXPECT_TRUE(editor->lastResult.gameResults.empty());
}

TEST_F(LevelEditorTest, PlayingChangesNothingInTheLevel) {
    const std::string before = engine::WriteRecord(editor->level()).ToJson();
    editor->PlayTestGame();
    ASSERT_TRUE(app.RunUntil([&] { return !editor->isGamePlaying; }, 20));
    EXPECT_EQ(engine::WriteRecord(editor->level()).ToJson(), before);
}

}  // namespace QzMatch3
