/*
 * Drives the level editor through its buttons, input fields and simulated touches, then looks at
 * the board in memory or at the level read back from its file. The fixture loads the editor scene
 * on top of a temporary data folder. Most tests begin with a blank board of a chosen size, choose
 * a tool and click cells with it. Time has to run between actions so that the scene can react. The
 * last test needs no editor and looks at the goals of the shipped levels.
 */
#include "engine/input/Input.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/AutoPlay.h"
#include "game/Match3Core/levels/editor/Editor.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "tests/game/garage/HomeFixture.h"

namespace Match3Core {

/// It saves into a folder of its own, which stands before the game's levels.
struct EditorTest : HomeFixture {
    EditorTest() {
        std::filesystem::create_directories(folder.path / "data/levels");
        // The level is looked up before the temporary folder is added, so the shipped one is found
        // and copied.
        std::filesystem::copy(engine::Assets::FindFile("levels/Level_1.json"), folder.path / "data/levels");
        engine::Assets::AddFolder(folder.path / "data");
        game->world->LoadScene("LevelEditor");
        game->Run(0.2f);
    }
    static Editor& It() { return *Editor::Instance(); }
    static BoardData& Shown() { return It().levelData.boardData[0]; }
    // Cell names put the row first: Pos{2, 0} is "bg0_2".
    static std::string Name(Pos cell) { return fmt::format("bg{}_{}", cell.y, cell.x); }
    void Click(Pos cell) {
        EXPECT_EQ(engine::Touches::Tap(engine::FindObject(Name(cell))), "");
        game->Run(0.4f);
    }
    void Empty(int width, int height) {
        It().widthInput->Set(std::to_string(width));
        It().heightInput->Set(std::to_string(height));
        ASSERT_TRUE(Tap("NewBoard"));
        game->Run(0.2f);
    }
    // The text is applied to the clicked cell, and the piece there decides what its numbers mean.
    void Give(const char* numbers, Pos cell) {
        It().SelectMode(EditMode::Records);
        It().recordInput->Set(numbers);
        Click(cell);
    }
};

TEST_F(EditorTest, AnEmptyBoardBecomesALevelThatIsWon) {
    Empty(7, 7);
    // Columns count from 0, so the rightmost of 7 is 6.
    EXPECT_EQ(Shown().pathList.front().v.front().x, 6) << "the paths begin on the right";
    ASSERT_TRUE(Tap("Tabs/Obstacles") && Tap("Obstacles/Box/Choose"));
    game->Run(0.2f);
    for (Pos cell : {Pos{2, 0}, {3, 0}, {4, 0}}) Click(cell);
    // Every goal is cleared first, which leaves number 18 as the only one. It asks for 4 while the
    // board has 3 boxes, so that the save can be refused for it later.
    for (const auto& target : It().targetInputList) target->Set("0");
    It().targetInputList[18]->Set("4");
    It().moveInput->Set("40");

    const auto save = [&] {
        EXPECT_TRUE(Tap("File/Save"));
        game->Run(0.2f);
        return It().message->text;
    };
    // The missing area is reported before the goal that is too high, so the two refusals have to
    // be provoked in this order.
    EXPECT_THAT(save(), testing::HasSubstr("no area"));
    ASSERT_TRUE(Tap("Tabs/Ways") && Tap("Marks/Area/Choose"));
    game->Run(0.2f);
    // Two opposite corners are enough to cover the whole 7 by 7 board.
    Click({6, 0});
    Click({0, 6});
    EXPECT_THAT(save(), testing::HasSubstr("only 3 pieces"));
    It().targetInputList[18]->Set("3");
    ASSERT_THAT(save(), testing::HasSubstr(folder.path.string()));

    // The copy just saved is what gets loaded, since the temporary folder is searched first.
    const LevelData level = LevelFile::Load(1).value();
    EXPECT_EQ(level.targetListByCollect, level.targetList);
    EXPECT_TRUE(AutoPlay(level, 3).isWin);
}

TEST_F(EditorTest, ClicksStackPiecesAndDrawWays) {
    Empty(4, 3);
    // Each pair is the piece chosen and what cell {0, 0} then holds; the cell keeps its content
    // from one pair to the next. Piece 3 on 6000 gives 6003, and choosing it again takes it off.
    // 100'000'000 is added to the 1000 below it, while -1 replaces the whole stack.
    const std::pair<int, int> clicks[] = {{6000, 6000}, {3, 6003}, {3, 6000}, {1000, 1000}, {100'000'000, 100'001'000},
                                          {-1, -1},     {5, 5}};
    for (const auto& [code, result] : clicks) {
        It().ElementClicked(code);
        Click({0, 0});
        EXPECT_EQ(Shown().map[0], result) << code;
    }

    It().markInput[0]->Set("9");
    It().BtnPathClicked();
    const auto place = [](Pos cell) { return engine::Vec2(engine::FindObject(Name(cell))->Position()); };
    // The board starts with four paths, one for each column. This drag along row 2 wipes three of
    // them and adds its own, which leaves 4 - 3 + 1 = 2.
    engine::Input::Drag(place({0, 2}), place({2, 2}));
    game->Run(0.5f);
    ASSERT_EQ(Shown().pathList.size(), 2u) << "the three paths that it crossed are gone";
    EXPECT_EQ(Shown().pathList.back().v.size(), 3u);
    engine::Input::Drag(place({2, 1}), place({2, 2}));
    game->Run(0.5f);
    EXPECT_EQ(Shown().pathList.size(), 1u) << "a path that runs into itself is wiped";
    // Three steps across and one up or down make four steps, so an unbroken path has five cells,
    // although the pointer moves for only 0.02 seconds.
    engine::Input::Drag(place({0, 2}), place({3, 1}), 0.02f);
    game->Run(0.5f);
    EXPECT_EQ(Shown().pathList.back().v.size(), 5u) << "a quick hand leaves no cell out, nor cuts a corner";

    // Kinds count from 1 and input fields from 0, so kind 3 takes its probability from field 2.
    It().createrInputList[2]->Set("40");
    It().BtnCreaterClicked(3);
    Click({1, 2});
    EXPECT_EQ(Shown().createrList.at(0).probability, 40);
    // A second click with the same kind removes the creator again.
    Click({1, 2});
    EXPECT_TRUE(Shown().createrList.empty());

    for (int kind = 1; kind <= 13; ++kind) {  // one without a picture is an error
        It().BtnCreaterClicked(kind);
        // As 4 and 3 share no factor, kinds 1 to 12 each land on a different cell of the 4 by 3
        // board; kind 13 returns to the cell of kind 1.
        Click({kind % 4, kind % 3});
    }

    ASSERT_TRUE(Tap("Tabs/Ways"));
    game->Run(0.2f);
    // All three tools work alike: two clicks on neighbouring cells must end up in one record of
    // two cells.
    for (const auto choose : {&Editor::BtnTransClicked, &Editor::BtnTransporterClicked, &Editor::BtnCatClicked}) {
        (It().*choose)();
        Click({0, 0});
        Click({1, 0});
    }
    EXPECT_EQ(Shown().transList.at(0).v.size(), 2u);
    EXPECT_EQ(Shown().transporterPathList.at(0).v.size(), 2u);
    EXPECT_EQ(Shown().catPathList.at(0).v.size(), 2u);

    ASSERT_TRUE(Tap("NewBoards"));
    game->Run(0.2f);
    EXPECT_TRUE(Shown().pathList.empty());
}

TEST_F(EditorTest, EveryRecordCanBeWrittenAndIsNeeded) {
    Empty(8, 8);
    ASSERT_TRUE(Tap("Tabs/Ways") && Tap("Marks/Area/Choose"));
    game->Run(0.2f);
    Click({0, 7});
    Click({7, 0});
    const std::pair<int, Pos> pieces[] = {{ElementType::Petard, {0, 1}},
                                          {ElementType::ColorBottle, {2, 1}},
                                          {ElementType::CarUp_2, {5, 0}},
                                          {ElementType::LuckyBag_1, {6, 0}}};
    for (const auto& [code, cell] : pieces) {
        It().ElementClicked(code);
        Click(cell);
    }
    // These eight cells include those of the petard and the bottle. Both must survive it, because
    // the checks below still ask for their records.
    It().ElementClicked(ElementType::NoInit);
    for (int row : {0, 1})
        for (int col : {0, 1, 2, 3}) Click({col, row});
    // Check names one problem at a time, so each record that is supplied uncovers the next: first
    // the car, then the petard, then the bottle.
    const auto problem = [] { return LevelFile::Check(It().levelData); };
    EXPECT_THAT(problem(), testing::HasSubstr("a car"));
    Give("12", {5, 0});
    // A negative number is not accepted as a petard's record. The next attempt also shows that a
    // comma may separate the numbers.
    Give("0 -2", {0, 1});
    EXPECT_THAT(problem(), testing::HasSubstr("a petard"));
    Give("0, 2", {0, 1});
    EXPECT_THAT(problem(), testing::HasSubstr("a bottle"));
    Give("0 2 3 4", {2, 1});
    Give("1 3", {6, 0});
    // The first two numbers span 2 by 3 cells, which are the 6 curtains counted below. The last
    // two set entry 4 of the targets to 15.
    Give("2 3 4 15", {5, 6});
    for (EditMode mode : {EditMode::Walls, EditMode::IceCubes, EditMode::RingTargets}) {
        It().SelectMode(mode);
        Click({3, 4});
    }

    // Writing and parsing again shows that the records survive in the file format, not just in the
    // editor's memory.
    const BoardData read = LevelFile::Parse(LevelFile::Write(It().levelData)).value().boardData[0];
    EXPECT_EQ(read.carList.at(2), 12);
    // The key is row, then column, of the cell {6, 0}, and 3 is the second number given to it.
    EXPECT_EQ(read.luckyBagConfigDic.at("0_6").at(0).max, 3);
    EXPECT_EQ(read.curtainsDatas.at(0).TargetDatas1[4], 15);
    EXPECT_EQ(std::ranges::count(read.map, int(ElementType::Curtain)), 6);
    // IndexOf takes the row first. The clicked cell and its neighbour in the next row are read
    // together, as the wall between them concerns both.
    EXPECT_EQ(read.wallMap[read.IndexOf(4, 3)] + read.wallMap[read.IndexOf(5, 3)], "10000100");
    EXPECT_EQ(read.IceCubeMap[read.IndexOf(4, 3)], ElementType::IceCube_0);
    EXPECT_EQ(read.ringPositions.size(), 1u);
}

TEST_F(EditorTest, EachButtonChoosesItsPiece) {
    const std::pair<const char*, int> obstacles[] = {
        {"Collect", 11'000'000},   {"Honey", 210'000},      {"Button", 72},
        {"Door", 200'000'000},     {"Ice", 2000},           {"Cloud", 43},
        {"GreenBramble", 110'000}, {"RedBramble", 130'000}, {"Treasure", 51},
        {"NullTreasure", 61}};
    Empty(10, 1);
    ASSERT_TRUE(Tap("Kinds/Bottom") && Tap("Palette/1000"));
    game->Run(0.2f);
    EXPECT_EQ(It().currElement, 1000);

    ASSERT_TRUE(Tap("Tabs/Obstacles"));
    game->Run(0.2f);
    // Each obstacle gets a column of its own, so no click stacks on an earlier piece. Entry 1 is
    // the second in the drop-down list, which shows that the choice there reaches the board.
    for (int col = 0; const auto& [name, second] : obstacles) {
        engine::FindObject(fmt::format("Obstacles/{}", name))->GetInChildren<engine::DropDown>()->Set(1);
        ASSERT_TRUE(Tap(fmt::format("Obstacles/{}/Choose", name)));
        game->Run(0.2f);
        Click({col, 0});
        EXPECT_EQ(Shown().map[col++], second) << name;
    }
}

TEST_F(EditorTest, BoardsTakeTurnsAndLevelsAreWrittenAnew) {
    It().levelInput->Set("60");  // it has three boards
    It().BtnLoadClicked();
    // The pages go 1, 2, 3, stay at 3 on the third Next, and step back to 2.
    ASSERT_TRUE(Tap("Next") && Tap("Next") && Tap("Next") && Tap("Previous"));
    game->Run(0.2f);
    EXPECT_EQ(It().pageIndex->text, "2 / 3");

    It().BtnHardClicked(1);
    It().BtnSaveClicked();
    EXPECT_EQ(LevelFile::Load(60).value().hard, 1);

    It().AddLevel();
    // The folder holds levels 1 and 60 by now, and the new level is written as number 3.
    EXPECT_TRUE(game->RunUntil([&] { return std::filesystem::exists(folder.path / "data/levels/Level_3.json"); }, 1));
}

TEST_F(EditorTest, ACornerOfAnotherAreaBecomesTheOppositeOne) {
    Empty(5, 5);
    const auto mark = [&](const char* area, Pos cell) {
        It().markInput[2]->Set(area);
        It().BtnAreaClicked();
        Click(cell);
    };
    mark("1", {0, 4});
    mark("1", {2, 2});
    // Area 1 already has its end in this cell, so area 2 gets its start here. Area 3 then finds no
    // corner left to take and is not added.
    mark("2", {2, 2});
    mark("3", {2, 2});  // both kinds of corner are there now
    ASSERT_EQ(Shown().areaList.size(), 2u);
    EXPECT_EQ(Shown().areaList[1].start.x, 2);
    // Marking area 2 again on its own corner removes it.
    mark("2", {2, 2});
    EXPECT_EQ(Shown().areaList.size(), 1u);
}

TEST(ShippedLevels, BeginWithAllTheirGoalsOpen) {
    engine::Application app;
    for (int number = 1; number <= 300; ++number) {
        // The goals are read as soon as the logic is built, before any move, so a count of 0 would
        // be a goal met from the start.
        const auto logic = engine::Make<Match3Logic>(LevelFile::Load(number).value());
        for (const auto& [goal, left] : *TargetTool::targetDic)
            EXPECT_GT(left, 0) << "level " << number << ", goal " << goal;
    }
}

}  // namespace Match3Core
