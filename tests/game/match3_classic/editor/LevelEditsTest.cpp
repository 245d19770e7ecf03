#include "game/match3_classic/editor/LevelEdits.h"

#include "game/match3_classic/editor/CellTools.h"
#include "game/match3_classic/editor/LevelDBFile.h"
#include "game/match3_classic/editor/StagesAnalyticsDB.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "tests/engine/EngineTest.h"

namespace QzMatch3 {

struct LevelEditsTest : engine::EngineTest {
    LevelDefinition level;

    void Draw(const char* drawing) { LevelDrawing::Draw(level, drawing); }
    /// Rows from the top, joined by slashes.
    std::string Drawing() const {
        std::string text;
        for (int y = level.size.height - 1; y >= 0; --y) {
            for (int x = 0; x < level.size.width; ++x) text += LevelDrawing::WordOf(*level.GetSlot({x, y}));
            text += y ? "/" : "";
        }
        return text;
    }
    std::vector<IntVector2> Setups() const {
        std::vector<IntVector2> places;
        for (const auto& setup : level.generatorSetups) places.push_back(setup.position);
        return places;
    }
    void Use(const char* tool, IntVector2 cell) {
        std::ranges::find(CellTools(), tool, &CellTool::name)->use(*level.GetSlot(cell));
    }
};

TEST_F(LevelEditsTest, LinesComeAndGoWithAllThatBelongsToThem) {
    struct Case {
        const char* what;
        std::function<void(LevelDefinition&)> edit;
        const char* board;
        std::vector<IntVector2> setups;
        IntVector2 lesson, monster;
    };
    using V = IntVector2;
    for (const Case& one : {
             Case{"grow",
                  [](auto& l) { LevelEdits::GrowLevel(l, {1, 1}); },
                  "#####/#yyy#/#ggg#/#rbr#/#####",
                  {V{1, 2}, V{1, 2}, V{3, 3}},
                  {2, 1},
                  {2, 3}},
             Case{"add a row",
                  [](auto& l) { LevelEdits::AddRow(l, 1); },
                  "yyy/ggg/###/rbr",
                  {V{0, 2}, V{0, 2}, V{2, 3}},
                  {1, 0},
                  {1, 3}},
             Case{"add a column",
                  [](auto& l) { LevelEdits::AddCol(l, 0); },
                  "#yyy/#ggg/#rbr",
                  {V{1, 1}, V{1, 1}, V{3, 2}},
                  {2, 0},
                  {2, 2}},
             Case{"remove a row", [](auto& l) { LevelEdits::RemoveRow(l, 1); }, "yyy/rbr", {V{2, 1}}, {1, 0}, {1, 1}},
             Case{"remove a column",
                  [](auto& l) { LevelEdits::RemoveCol(l, 0); },
                  "yy/gg/br",
                  {V{1, 2}},
                  {0, 0},
                  {0, 2}},
         }) {
        level = {};
        Draw("y y y\ng g g\nr b r");
        level.generatorSetups = {{{0, 1}, {{}}}, {{0, 1}, {{}}}, {{2, 2}, {{}}}};
        level.tutorialMatches.resize(1);
        level.tutorialMatches[0].slotToSwipe = {1, 0};
        level.tutorialMatches[0].forceTutorialInfo.highlightSlot = {{1, 0}};
        level.monsterElements.elements = {{{1, 2}}};
        one.edit(level);
        EXPECT_EQ(Drawing(), one.board) << one.what;
        EXPECT_EQ(Setups(), one.setups) << one.what;
        EXPECT_EQ(level.tutorialMatches[0].slotToSwipe, one.lesson) << one.what;
        EXPECT_EQ(level.tutorialMatches[0].forceTutorialInfo.highlightSlot[0], one.lesson) << one.what;
        EXPECT_EQ(level.monsterElements.elements[0].position, one.monster) << one.what;
    }
}

TEST_F(LevelEditsTest, LinesBesideTheBoardAreRefused) {
    Draw("r g");
    for (const auto edit : {LevelEdits::AddRow, LevelEdits::AddCol, LevelEdits::RemoveRow, LevelEdits::RemoveCol})
        for (int index : {-1, 2}) EXPECT_FALSE(edit(level, index));
    EXPECT_FALSE(LevelEdits::RemoveRow(level, 0)) << "it is the last one";
    EXPECT_EQ(Drawing(), "rg");
}

TEST_F(LevelEditsTest, TrimmingLeavesTheBoardAndAtLeastThreeCellsEachWay) {
    Draw("# # # # #\n# # r # #\n# # g b #\n# # y # #\n# # o # #\n# # # # #");
    level.generatorSetups = {{{2, 4}, {{}}}};
    LevelEdits::TrimLevel(level);
    EXPECT_EQ(Drawing(), "r##/gb#/y##/o##");
    EXPECT_EQ(Setups(), std::vector<IntVector2>{(IntVector2{0, 3})});
    LevelEdits::ClearLevel(level);
    LevelEdits::TrimLevel(level);
    EXPECT_EQ(Drawing(), "###/###/###");
}

TEST_F(LevelEditsTest, RandomChipsGetColoursAndOthersKeepTheirs) {
    Draw("? ? ? ?\n? r B ?\n? ? ?x #\n? ? ? .");
    LevelEdits::PopulateBoardRandom(level);
    EXPECT_EQ(Drawing().find('?'), std::string::npos) << Drawing();
    EXPECT_EQ(LevelDrawing::WordOf(*level.GetSlot({1, 2})), "r");
    EXPECT_EQ(LevelDrawing::WordOf(*level.GetSlot({2, 2})), "B");
    EXPECT_TRUE(level.GetSlot({2, 1})->hasBox());
}

TEST_F(LevelEditsTest, ToolsPutPiecesBelowCoversAndCoversLayerByLayer) {
    Draw("r #");
    level.GetSlot({0, 0})->gravitySettings.left = true;
    std::vector<std::string> seen;
    for (const char* tool : {"ice", "ice", "blue", "ice", "carpet", "carpet", "no cell"}) {
        Use(tool, {0, 0});
        seen.push_back(LevelDrawing::WordOf(*level.GetSlot({0, 0})));
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"ri", "ri2", "bi2", "b", "ba", "b", "#"}));
    EXPECT_TRUE(level.GetSlot({0, 0})->gravitySettings.left) << "no word for it, and yet it stays";
    Use("ice", {1, 0});
    EXPECT_EQ(LevelDrawing::WordOf(*level.GetSlot({1, 0})), "#") << "nothing lies where no cell is";
}

TEST_F(LevelEditsTest, GeneratorsBeginWithAsManyChipsAsWereAdded) {
    Draw("r*");
    LevelEdits::AddGeneratorSetup(level, {0, 0});
    LevelEdits::AddGeneratorSetup(level, {0, 0});
    ASSERT_EQ(level.generatorSetups.size(), 1u);
    EXPECT_EQ(level.generatorSetups[0].chips.size(), 2u);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(LevelEdits::RemoveGeneratorSetup(level, {0, 0}));
    EXPECT_FALSE(LevelEdits::RemoveGeneratorSetup(level, {0, 0}));
}

TEST_F(LevelEditsTest, EachStageHasOneRecord) {
    StagesAnalyticsDB stages;
    stages.GetOrCreateStageData(7).usersStarted = 3;
    EXPECT_EQ(stages.GetOrCreateStageData(7).usersStarted, 3);
    EXPECT_EQ(stages.stages.size(), 1u);
    EXPECT_FALSE(stages.GetStageData(8));
}

TEST_F(LevelEditsTest, AllLevelsOfTheGameAreReadAgainAsTheyWereWritten) {
    const auto known = LevelDB::instance();
    const engine::Data written = engine::Data::Parse(LevelDBFile::Write(*known));
    ASSERT_EQ(written["levels"].AsList().size(), known->levels.size());
    for (size_t i = 0; i < known->levels.size(); ++i) {
        LevelDefinition read;
        EXPECT_EQ(engine::ReadRecord(read, written["levels"].AsList()[i]), 0);
        EXPECT_EQ(engine::WriteRecord(read).ToJson(), engine::WriteRecord(known->levels[i]).ToJson())
            << known->levels[i].name;
    }
}

}  // namespace QzMatch3
