/*
 * Checks how the panel manager opens, stacks and closes panels, and how blur and touch blocking
 * follow along. The panels registered here write to one shared string as their hooks run, and a
 * test takes that string out and compares it whole, so a hook too many fails just as a missing one
 * does. The fixture sets up the test data, starts the manager and empties the string before a test
 * begins. Popups that move are tested by letting game time pass between the calls.
 */
#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/UIManager.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace {

// Shared by the panels and the fixture. Each entry ends in a space, so the expected strings do
// too.
std::string calls;

/// Writes down its hooks, by the first letter of its name.
class LoggingPanel : public PanelBase {
    FIELDS(LoggingPanel, PanelBase)
    inline static std::function<void()> whileOpening;

    // MonthBonusPanel noting "init" adds "M.init ". Panels used together in a test need different
    // first letters to be told apart.
    void Note(std::string_view what) { calls += fmt::format("{}.{} ", Name()[0], what); }
    void OnInit(const PanelData&) override { Note("init"); }
    void OnOpen(const PanelData& data) override {
        // Opened without data, a panel notes 0, as in "I.open0 ".
        Note(fmt::format("open{}", data.Get<int>()));
        // The hook is emptied before it runs, so a panel that it opens in turn does not run it
        // again.
        if (auto then = std::exchange(whileOpening, nullptr)) then();
    }
    void OnClose() override { Note("close"); }
    void OnPause() override { Note("pause"); }
    void OnResume() override { Note("resume"); }
    // OpenSample hands this over, which shows up as "open42".
    PanelData SampleData() override { return 42; }
};
REGISTER(LoggingPanel)

class BouncingPanel : public ScalePopupPanelBase {
    FIELDS(BouncingPanel, ScalePopupPanelBase)
    void Close() override {
        // Stays out of the trace when the way out is broken off, which is what the touch test
        // relies on.
        calls += "closed ";
        SetActive(false);
    }
};
REGISTER(BouncingPanel)

constexpr UIType month = UIType::MonthBonusPanel, week = UIType::WeeklyBonusPanel, top = UIType::IAPFailPopup,
                 bouncing = UIType::RewardBoxNormalPopup;

class UIManagerTest : public FrameworkTest {
protected:
    // The reference is bound to the module handle itself, so it can be taken before the module is
    // started. The trace outlives a test and must be emptied here.
    UIManagerTest() : ui(GameModule::UI) {
        UseTestData();
        StartModules<UIManager>();
        calls.clear();
    }
    // Taking the trace empties it, so every expectation covers only what happened since the one
    // before.
    std::string Calls() { return std::exchange(calls, ""); }
    ModuleHandle<UIManager>& ui;
};

TEST_F(UIManagerTest, OnlyTheTopOfAGroupClosesAndClosedPanelsAreKept) {
    ui->OpenPanel(month, 1);
    ui->OpenPanel(week, 2);
    // The panel is already open: no second "W.open" follows, and the 3 appears nowhere.
    ui->OpenPanel(week, 3);
    EXPECT_EQ(Calls(), "M.init M.open1 W.init M.pause W.open2 ");
    // Month lies under week in the same group, so the request is ignored.
    ui->ClosePanel(month);
    EXPECT_TRUE(ui->IsOpen(month));
    EXPECT_EQ(Calls(), "");
    ui->OpenPanel(top);
    EXPECT_EQ(Calls(), "I.init I.open0 ") << "groups do not pause each other";
    ui->ClosePanel(week);
    EXPECT_EQ(Calls(), "W.close M.resume ");
    // No second "W.init": the closed panel was kept and is used again.
    ui->OpenPanel(week, 4);
    EXPECT_EQ(Calls(), "M.pause W.open4 ");
    ui->ClosePanels(UIGroupType::Normal);
    EXPECT_TRUE(ui->IsClose(UIGroupType::Normal));
    EXPECT_FALSE(ui->IsClose(UIGroupType::Top));
}

TEST_F(UIManagerTest, TheBlurStaysUntilTheLastPanelThatWantsItHasClosed) {
    std::string switched;
    PostProcessingManager::Switched().Add([&](bool on) { switched += on ? "on " : "off "; });
    ui->OpenPanel(month);
    ui->OpenPanel(top);
    ui->ClosePanel(month);
    EXPECT_TRUE(PostProcessingManager::IsOpen() && ui->HasBlurredOpenedPanel());
    PostProcessingManager::OnlyShowBlurredBack();  // a dialog that is no panel
    ui->ClosePanel(top);
    // The second close finds nothing open. If it counted, it would take away the blur that the
    // dialog still needs.
    ui->ClosePanel(top);
    EXPECT_TRUE(PostProcessingManager::IsOpen() && !ui->HasBlurredOpenedPanel());
    PostProcessingManager::OnlyHideBlurredBack();
    // Two panels and a dialog asked for the blur, yet it was switched on once and off once.
    EXPECT_EQ(switched, "on off ");
    PostProcessingManager::HideBlurredBack();
    PostProcessingManager::ShowBlurredBack();
    EXPECT_TRUE(PostProcessingManager::IsOpen()) << "one too many is forgotten";
}

TEST_F(UIManagerTest, PanelsMayCloseThemselvesAndOpenOthersWhileOpening) {
    // Runs inside month's OnOpen. Month has already left when week opens, so the trace has
    // "M.close " and no "M.pause ".
    LoggingPanel::whileOpening = [&] {
        ui->ClosePanel(month);
        ui->OpenPanel(week);
    };
    ui->OpenPanel(month);
    EXPECT_EQ(Calls(), "M.init M.open0 M.close W.init W.open0 ");
    EXPECT_TRUE(ui->IsClose(month));
    ui->ClosePanel(week);
    EXPECT_FALSE(PostProcessingManager::IsOpen());
}

TEST_F(UIManagerTest, AMissingPanelLeavesAllAsItWas) {
    ui->OpenPanel(month);
    // The failed panel must not stay in the group, or month would no longer be on top and could
    // not be closed below.
    EXPECT_ANY_THROW(ui->OpenPanel(UIType::SplashScreen));
    EXPECT_TRUE(ui->IsClose(UIType::SplashScreen));
    Calls();
    ui->ClosePanel(month);
    EXPECT_EQ(Calls(), "M.close ");
    EXPECT_FALSE(ui->OpenSample("Nonsense"));
    EXPECT_TRUE(ui->OpenSample("MonthBonusPanel"));
    EXPECT_EQ(Calls(), "M.open42 ");
}

TEST_F(UIManagerTest, TouchesAreKeptOutExactlyWhilePopupsMove) {
    ui->OpenPanel(bouncing);
    EXPECT_TRUE(MaskPanel::IsShown());
    app.Run(0.2f);
    ui->ClosePanel(bouncing);  // breaks off the way in
    app.Run(0.1f);
    ui->OpenPanel(bouncing);  // and the way out, which then never completes
    EXPECT_TRUE(MaskPanel::IsShown());
    app.Run(0.5f);
    EXPECT_FALSE(MaskPanel::IsShown());
    EXPECT_EQ(Calls(), "");
    // The way out has only begun when its root is destroyed, so the touches must be let through
    // again without the movement ending.
    ui->ClosePanel(bouncing);
    Destroy(Ref<Object>(FindObject("UIRoot")));  // takes the moving panel along
    app.Run(0.5f);
    EXPECT_FALSE(MaskPanel::IsShown());
}

}  // namespace
