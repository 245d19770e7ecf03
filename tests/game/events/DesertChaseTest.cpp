#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/storage/Storage.h"
#include "game/events/desert_shooter/LittleGameManager.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

struct DesertChase : FrameworkTest {
    Ref<LittleGameManager> chase;

    DesertChase() {
        StartModules<SaveManager, DataTableManager, RewardManager, UIManager>();
        World::Current().LoadScene("Ashgully");
        app.RunUntil([] { return bool(FindFirst<LittleGameManager>()); }, 10);
        chase = FindFirst<LittleGameManager>();
        chase->EnterGame();
    }
    Preferences& Flags() { return app.storage->preferences; }
    static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }
    Ref<LittleGamePlayer> Enemy() {
        for (const auto& car : FindAll<LittleGamePlayer>())
            if (!car->isPlayer && car->CurrentHealth() > 0) return car;
        return {};
    }
};

TEST_F(DesertChase, HoldingFiresAtTheCarInTheReticle) {
    app.Run(6);
    ASSERT_TRUE(Enemy());
    Input::Drag({960, 900}, {961, 900}, 120);
    app.Run(2);
    EXPECT_LT(chase->enemyHp->fillAmount, 1);
}

TEST_F(DesertChase, AWonRunPaysCoinsAndATicketForEverySixteenCars) {
    Flags().SetInt("KilledEnemiesCount", 13);
    const int64_t before = Coins();
    for (int i = 0; i < chase->totalEnemyNum; ++i) {
        ASSERT_TRUE(app.RunUntil([&] { return bool(Enemy()); }, 10)) << i;
        Enemy()->Lose(100);
    }
    EXPECT_TRUE(app.RunUntil([&] { return chase->winPanel->IsActive(); }, 10));
    EXPECT_EQ(Coins() - before, 30);
    EXPECT_EQ(Flags().GetInt("KilledEnemiesCount"), 0);
    EXPECT_EQ(Flags().GetInt("GotNoADsCount"), 1);
}

TEST_F(DesertChase, ALostRunPaysNothing) {
    ASSERT_TRUE(app.RunUntil([&] { return bool(Enemy()); }, 10));
    const int64_t before = Coins();
    chase->player->Lose(100);
    EXPECT_TRUE(app.RunUntil([&] { return chase->endPanel->IsActive(); }, 10));
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(Flags().GetInt("KilledEnemiesCount"), 0);
}
