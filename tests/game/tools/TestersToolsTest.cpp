#include "engine/core/Application.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/tools/BombComboStrategy.h"
#include "game/tools/GameTool.h"
#include "tests/engine/EngineTest.h"

namespace Match3Core {

class TestersToolsTest : public engine::EngineTest {};

TEST_F(TestersToolsTest, ACombinationIsMadeWhereThereIsNone) {
    const auto logic = engine::Make<Match3Logic>(*LevelFile::Load(5));
    logic->StartLogic();
    Board& board = *logic->currentBoard;
    int fired = 0;
    engine::Single<MessageDispatcher>()->SwitchElement.Add(&fired, [&](Board&) { ++fired; });
    ASSERT_TRUE(BombComboStrategy::Execute(board));
    const Cell *one = nullptr, *two = nullptr;
    for (const Cell& cell : board.Cells()) {
        if (!cell.element || !cell.element->IsBomb()) continue;
        (one ? two : one) = &cell;
    }
    ASSERT_TRUE(two);
    EXPECT_TRUE(GetHaveElementAndCellTool::CellsIsNeighbor(*one, *two));
    EXPECT_EQ(one->element->type + two->element->type, ElementType::ColorBomb + ElementType::HorizontalBomb);
    for (int i = 0; i < 60; ++i) logic->updates.Step();
    EXPECT_EQ(fired, 1) << "the two change places like any others";
    EXPECT_EQ(engine::Single<TestConfig>()->comboTriggerCount, 1);
    engine::Single<MessageDispatcher>()->SwitchElement.RemoveAll(&fired);
}

TEST_F(TestersToolsTest, WorkbooksGoThroughTheirGenerators) {
    EXPECT_EQ(GameTool::CommandFor("/data", "IdleAction"),
              (std::vector<std::string>{"python", "/data/GameTools/Python/generate_idleaction.py",
                                        "/data/GameTools/Excel/IdleActionConfig.xlsx",
                                        "/data/Resources/Config/IdleAction/"}));
}

}  // namespace Match3Core
