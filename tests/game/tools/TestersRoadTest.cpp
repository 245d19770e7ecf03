#include "game/events/monopoly/MonopolyManager.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/tools/CheatPanel.h"
#include "game/tools/Match3Cheater.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;
using namespace Match3Core;

/// The whole game, started with --developer.
struct TestersRoad : HomeFixture {
    TestersRoad() {
        Single<TestConfig>()->isEnableDebug = true;
        game->world->LoadScene("Testers");
    }
};

TEST_F(TestersRoad, TheCheatPanelChangesFeaturesAndOpensPanelsWithoutTouchingTheSave) {
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(Tap("Testers/Open"));
    game->Run(0.5f);
    const auto panel = FindFirst<CheatPanel>();
    panel->field->Set("7");
    ASSERT_TRUE(Tap("GroupBasic/SetPowerupBtn"));
    ASSERT_TRUE(Tap("GroupBasic/Jump"));
    game->Run(0.5f);
    EXPECT_EQ(PlayerInventory::instance()->OwnedCount(PowerupType::Hammer), 7);
    panel->groupDropdown->Set(1);
    panel->OnGroupDropdownChanged();
    EXPECT_EQ(UserDataManager::Instance()->GetService().level, 7);

    const int throws = MonopolyManager::SpinCount();
    ASSERT_TRUE(Tap("GroupFunctions/AddMonopolySetup"));
    for (const char* button : {"AddDouble", "AddQuestProgress", "SetQuestTimeBtn", "AddBattlePassKeyBtn",
                               "ClearCloudSave", "CarModel", "PlayerModel"})
        ASSERT_TRUE(Tap(std::string("GroupFunctions/") + button));
    game->Run(0.5f);
    EXPECT_EQ(MonopolyManager::SpinCount(), throws + 5);

    const std::string save = GameModelManager::GetModelToSave();
    const auto& names = panel->dropdown->options;
    panel->dropdown->Set(int(std::ranges::find(names, "SettingsPanel") - names.begin()));
    ASSERT_TRUE(Tap("GroupFunctions/ShowUI"));
    EXPECT_TRUE(Opens(UIType::SettingsPanel));
    EXPECT_EQ(GameModelManager::GetModelToSave(), save);
}

TEST_F(TestersRoad, InALevelTheAutomaticPlayerCanBeMadeToCombineBombs) {
    ASSERT_TRUE(Boot());
    UserDataManager::Instance()->GetService().level = 9;  // no lesson waits there
    ASSERT_TRUE(Tap("PlayButton"));
    ASSERT_TRUE(Tap("EnterGamePanel/Rect/Content/Play"));
    ASSERT_TRUE(Tap("Match3Cheater/Fold"));
    ASSERT_TRUE(Tap("Strategy/Combos"));
    ASSERT_TRUE(Tap("Buttons/Auto"));
    EXPECT_TRUE(game->RunUntil([] { return Single<TestConfig>()->comboTriggerCount > 0; }, 30));
}
