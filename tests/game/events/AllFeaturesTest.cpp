// Every feature is open and running at once, and each level's end must reach each of them exactly once.
#include "engine/services/Analytics.h"
#include "game/events/monopoly/MonopolyManager.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/progression/streak/StreakManager.h"
#include "tests/game/events/EventFixture.h"

using namespace engine;

namespace {

using Counts = std::map<std::string, int64_t>;

struct AllFeatures : EventFixture {
    static constexpr int passed = 64;

    void Begin() {
        STEP(BootAt(passed));
        KnowsTheEvents();
        RacingTimeGameManager::Instance()->StartEvent(passed);
        PolarSurvivalManager::Instance()->StartEvent();
        PiggyBankManager::Instance()->CheckUnlock();
        MonopolyManager::Unlock();
        game->Run(1);
        GameModule::QuestManager->SetIsStart(true);
        before_ = Standing();
    }

    static Counts Standing() {
        return {{"levels", PassedStages()},
                {"lives", Lives()},
                {"coins", Coins()},
                {"stars", Stars()},
                {"streak", GameModule::StreakManager->StraekCount()},
                {"keys", GameModule::BattlePassManager->currentBattlePassModel()->playerKeyCount},
                {"race", RacingTimeGameManager::Instance()->PlayerCurStep()},
                {"floes", PolarSurvivalManager::Instance()->passedLevelCount()},
                {"bank", PiggyBankManager::Instance()->GetCurrentCoins()},
                {"spins", MonopolyManager::SpinCount()}};
    }
    Counts Gained() const {
        Counts gained = Standing();
        for (auto& [name, count] : gained) count -= before_.at(name);
        return gained;
    }
    Counts OneWin() const {
        const Counts now = Gained();
        EXPECT_GT(now.at("coins"), 0);
        EXPECT_GT(now.at("stars"), 0);
        return {{"levels", 1},
                {"lives", 0},
                {"coins", now.at("coins")},
                {"stars", now.at("stars")},
                {"streak", 1},
                {"keys", 1},
                {"race", 1},
                {"floes", 1},
                {"bank", now.at("coins")},
                {"spins", 1}};
    }
    std::vector<std::string> LevelReports() const {
        std::vector<std::string> reports;
        for (const auto& sent : Local<LocalAnalytics>(game->services->productAnalytics).sent)
            if (sent.event == "progression") reports.push_back(sent.Text("status") + " " + sent.Text("id"));
        return reports;
    }

private:
    Counts before_;
};

}  // namespace

TEST_F(AllFeatures, HearOnceOfAWinAndOnceOfTheLossAfterIt) {
    STEP(Begin());
    STEP(Win());
    ASSERT_TRUE(Reaches(UIType::EnterGamePanel));
    Counts expected = OneWin();
    EXPECT_EQ(Gained(), expected);

    STEP(Lose());
    STEP(RestAtHome());
    expected["lives"] = -1;
    expected["streak"] = 0;
    EXPECT_TRUE(PolarSurvivalManager::Instance()->IsCompleted());
    expected["floes"] = Gained()["floes"];  // they mean nothing once the round is over
    EXPECT_EQ(Gained(), expected);
    EXPECT_THAT(LevelReports(),
                testing::ElementsAre("start Level_65", "complete Level_65", "start Level_66", "fail Level_66"));
}

TEST_F(AllFeatures, HearOnceOfAWinWheneverTheGameIsKilled) {
    const auto kill = [&](const char* device) {
        game->Step();
        std::filesystem::copy(Saves(), Saves(device), std::filesystem::copy_options::recursive);
    };
    STEP(Begin());
    STEP(StartLevel());
    Match3Core::LevelScreen::Instance()->WinNow();
    kill("in the show");
    ASSERT_TRUE(game->RunUntil([] { return Sees("GameWinDlg/Rect/Buttons/Collect"); }));
    kill("at the dialog");
    STEP(Collect());
    kill("among the popups");

    for (const char* device : {"in the show", "at the dialog", "among the popups"}) {
        SCOPED_TRACE(device);
        Restart(device);
        ASSERT_TRUE(Boot());
        game->Run(1);
        EXPECT_EQ(Gained(), OneWin());
    }
}
