#include "engine/core/ErrorWatch.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "tests/engine/EngineTest.h"

namespace QzMatch3 {

namespace {
/// Rows from the top; arrows are belt cells.
LevelDefinition LevelOf(const std::vector<std::string>& rows) {
    static const std::map<char, IntVector2> ways{
        {'>', IntVector2::right}, {'<', IntVector2::left}, {'^', IntVector2::up}, {'v', IntVector2::down}};
    LevelDefinition level;
    level.size = {int(rows[0].size()), int(rows.size())};
    level.EnsureSizeAndInit();
    for (auto& cell : level.slots) {
        const char sign = rows[rows.size() - 1 - size_t(cell.position.y)][size_t(cell.position.x)];
        cell.slotType = SlotType::PlayingSpace;
        cell.isPartOfConveyor = ways.contains(sign);
        if (cell.isPartOfConveyor) cell.conveyorDirection = ways.at(sign);
    }
    return level;
}

std::string Described(const LevelDefinition::ConveyorBelts& belts) {
    std::string text;
    for (const auto& belt : belts.conveyorBeltList)
        text += fmt::format("{} {} to {} in {};", belt.isLoop ? "loop" : "open", belt.firstPosition().ToString(),
                            belt.lastPosition().ToString(), belt.segmentList.size());
    return text;
}
}  // namespace

using ClassicBeltLayout = engine::EngineTest;

TEST_F(ClassicBeltLayout, CellsAreJoinedIntoBeltsAndTwoNeverFeedOneSlot) {
    struct Case {
        const char* what;
        std::vector<std::string> rows;
        const char* belts;
        size_t errors;
    };
    const Case cases[] = {
        {"against the order of the cells", {"<<<"}, "open (2,0) to (0,0) in 1;", 0},
        {"round a corner", {">>v", "..v"}, "open (0,1) to (2,0) in 2;", 0},
        {"two apart", {">>", "<<"}, "open (1,0) to (0,0) in 1;open (0,1) to (1,1) in 1;", 0},
        {"a loop", {">>v", "^<<"}, "loop (0,0) to (1,0) in 4;", 0},
        {"into the side of another", {".v.", ">>>"}, "open (0,0) to (2,0) in 1;", 1},
        {"into a loop", {">>v", ".^<"}, "", 1},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        engine::ErrorWatch errors;
        const LevelDefinition level = LevelOf(one.rows);
        EXPECT_EQ(Described(level.GetConveyorBelts()), one.belts);
        EXPECT_EQ(errors.Unexpected().size(), one.errors);
    }
}

}  // namespace QzMatch3
