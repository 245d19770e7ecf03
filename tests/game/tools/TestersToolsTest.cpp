#include <fstream>

#include "engine/core/Application.h"
#include "engine/ui/Touches.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/tools/BombComboStrategy.h"
#include "game/tools/DebugToScreen.h"
#include "game/tools/GameTool.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/storage/TemporaryFolder.h"

namespace Match3Core {

class TestersToolsTest : public engine::EngineTest {};

TEST_F(TestersToolsTest, ACombinationIsMadeWhereThereIsNone) {
    const auto logic = engine::Make<Match3Logic>(*LevelFile::Load(5));
    logic->StartLogic();
    Board& board = *logic->currentBoard;
    int fired = 0;
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::SwitchElement, &fired, [&](Board&) { ++fired; });
    ASSERT_TRUE(BombComboStrategy::Execute(&board));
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
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::SwitchElement, &fired);
}

TEST_F(TestersToolsTest, WorkbooksGoThroughTheirGenerators) {
    // A data folder with a blank in its name, and a "python" that tells what it was given.
    const TemporaryFolder folder;
    const std::filesystem::path data = folder.path / "my data";
    std::filesystem::create_directories(data);
    std::filesystem::copy(engine::Assets::FindFile("palette.json"), data);
    std::ofstream(data / "python") << "#!/bin/sh\nprintf '[%s]' \"$@\"\n";
    std::filesystem::permissions(data / "python", std::filesystem::perms::owner_all);
    app.world->LoadScene("GameTool");
    app.Run(0.2f);
    engine::Assets::AddFolder(data);
    const std::string path = std::getenv("PATH");
    const auto press = [&](const char* button, const std::string& programs) {
        setenv("PATH", programs.c_str(), true);
        EXPECT_EQ(engine::Touches::Tap(engine::FindObject(button)), "");
        app.Run(0.5f);
        setenv("PATH", path.c_str(), true);
        return engine::FindFirst<GameTool>()->output->text;
    };
    EXPECT_EQ(
        press("Books/Task", data),
        fmt::format(
            "[{0}/GameTools/Python/generate_task.py][{0}/GameTools/Excel//TaskConfig.xlsx][{0}/Resources/Config/Task/]",
            data.string()));
    for (const std::string book : {"Plot", "Language", "Shop", "Sale", "Item", "IdleAction", "AddMoves", "Editor"})
        EXPECT_THAT(press(("Books/" + book).c_str(), data), testing::HasSubstr("/" + book + "Config.xlsx]"));
    EXPECT_THAT(press("Books/Role", folder.path), testing::HasSubstr("python cannot be started"));
}

TEST_F(TestersToolsTest, TheLogWindowNumbersItsLinesAndCanBePausedAndDragged) {
    engine::Single<TestConfig>()->isShowBugWindow = true;
    const auto formerListener = std::exchange(engine::Log::listener, nullptr);
    const engine::Ref<engine::Object> host = engine::NewObject("Host");
    DebugToScreen::Init(*host);
    DebugToScreen::Init(*host);
    ASSERT_EQ(engine::FindAll<DebugToScreen>().size(), 1u);
    const auto log = engine::FindFirst<DebugToScreen>();
    const auto press = [&](const char* button) {
        EXPECT_EQ(engine::Touches::Tap(engine::FindObject(button)), "");
        app.Run(0.5f);
    };
    engine::Log::Info("harmless");
    engine::Log::Error("first");
    engine::Log::listener = formerListener;
    app.Run(0.2f);
    press("Buttons/Pause");
    DebugToScreen::PostException("unheard");
    press("Buttons/Pause");
    DebugToScreen::PostException("second");
    app.Step();
    EXPECT_EQ(log->text->text, " i = 0 first\n i = 1 second");

    const engine::Vec2 before = log->windowRect->AnchoredPosition();
    engine::Input::Drag({960, 985}, {1060, 885});
    app.Run(1);
    EXPECT_GT(glm::distance(log->windowRect->AnchoredPosition(), before), 100);
    DebugToScreen::banShowOnScreen = true;
    app.Step();
    EXPECT_FALSE(log->windowRect->IsActive());
    DebugToScreen::banShowOnScreen = false;
    app.Run(0.2f);
    press("Buttons/Close");
    EXPECT_FALSE(log->windowRect->IsActive());
}

}  // namespace Match3Core
