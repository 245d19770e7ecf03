#include "game/Match3Core/levels/editor/LevelDraft.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/Match3Core/levels/CellCode.h"

namespace Match3Core {

class LevelDraftTest : public testing::Test {
protected:
    LevelDraftTest() { draft.SetBoards(1, 4, 3); }
    static std::string Text(const std::vector<Path>& ways) {
        std::string text;
        for (const Path& way : ways) {
            for (const Pos& at : way.v) text += fmt::format("{}{} ", at.x, at.y);
            text += "| ";
        }
        return text;
    }
    LevelDraft draft;
};

TEST_F(LevelDraftTest, EachPieceGoesIntoItsLayerAndOutAgain) {
    struct Case {
        int there, clicked, result;
    };
    for (const Case& c : {Case{6000, 3, 6003}, Case{6003, 3, 6000}, Case{2000, 1000, 1000},
                          Case{6, 100'000'000, 100'000'006}, Case{6003, -1, -1}, Case{-1, -1, 0}, Case{-1, 5, 5},
                          Case{11'001'000, 310'000, 11'311'000}, Case{11'311'000, 11'000'000, 311'000}})
        EXPECT_EQ(CellCode::Toggle(c.there, c.clicked), c.result) << c.there << " and " << c.clicked;
}

TEST_F(LevelDraftTest, ACellLiesOnOneWayOfAKind) {
    EXPECT_EQ(Text(draft.Board().pathList), "02 01 00 | 12 11 10 | 22 21 20 | 32 31 30 | ");
    draft.AddToWay(EditMode::Paths, 2, {0, 1}, false);  // taken from the first
    EXPECT_EQ(Text(draft.Board().pathList), "| 12 11 10 01 | 22 21 20 | 32 31 30 | ");
    draft.AddToWay(EditMode::Paths, 2, {1, 1}, true);   // back over its own cells
    draft.AddToWay(EditMode::Paths, 3, {2, 1}, false);  // clicked once more: it goes
    EXPECT_EQ(Text(draft.Finished().boardData[0].pathList), "12 11 10 01 | 32 31 30 | ");
    draft.AddToWay(EditMode::Belts, 1, {1, 1}, false);
    EXPECT_EQ(Text(draft.Board().transporterPathList), "11 | ");
}

TEST_F(LevelDraftTest, AnAreaHasTwoCorners) {
    draft.MarkArea(2, {3, 0});
    draft.MarkArea(2, {1, 2});
    const Area& area = draft.Board().areaList.at(1);
    EXPECT_EQ((std::vector{area.start.x, area.start.y, area.end.x, area.end.y}), (std::vector{1, 2, 3, 0}));
    draft.MarkArea(1, {0, 2});
    draft.MarkArea(1, {3, 0});  // both corners taken back
    EXPECT_EQ(draft.Finished().boardData[0].areaList.size(), 1u);
}

TEST_F(LevelDraftTest, ASecondClickTakesASpawnerAway) {
    draft.ToggleSpawner(2, 30, {1, 2});
    EXPECT_EQ(draft.Board().createrList.size(), 1u);
    draft.ToggleSpawner(5, 30, {1, 2});
    EXPECT_TRUE(draft.Board().createrList.empty());
}

}  // namespace Match3Core
