/*
 * Lets the steady player go from a new save past level 300 and checks that the cars, the wins and
 * the event entries kept pace with the levels. After each step it looks for errors and for a
 * player who is stuck, so a failure shows the steps just before it. Breaks come by level and not
 * by time, and they make the entries attractive again.
 */
#include "engine/services/Http.h"
#include "game/garage/cars/CarsDB.h"
#include "game/Match3Core/ui/GameWinConfig.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "tests/game/garage/HomeFixture.h"
#include "tests/SteadyPlayer.h"

using namespace engine;

namespace {
constexpr int lastLevel = 300;
constexpr int levelsPerSitting = 5;
constexpr int patience = 900;  // steps of about a second

int Level() { return Match3Core::UserDataManager::Instance()->GetService().level; }

using WholeRoad = HomeFixture;
}  // namespace

TEST_F(WholeRoad, ANewPlayerPassesEveryLevelAndRestoresEveryCarWithinWeeks) {
    Local<LocalHttp>(game->services->http).answer = {200, R"({"success": true})", ""};
    ASSERT_TRUE(Boot(true));
    errors.Allow("刷新次数过多");  // a board too stubborn to be shuffled, which then gets a special piece

    SteadyPlayer player;
    int lastLevelWithWork = 0;
    std::set<int> doubledWins;  // before that
    // The first break comes on reaching level 6, the next at 11, and so on.
    for (int nextBreak = levelsPerSitting; Level() <= lastLevel;) {
        player.Step();
        ASSERT_LT(player.StepsWithoutProgress(), patience) << player.LastSteps();
        ASSERT_THAT(errors.Unexpected(), testing::IsEmpty()) << player.LastSteps();
        // While a car is still being fixed this moves along with the level, so in the end it holds
        // the last level that had garage work.
        if (CarsDB::instance()->FixingCar()) {
            lastLevelWithWork = Level();
            // Many steps pass on one level; the set counts that level once.
            if (Match3Core::GameWinConfig::Instance()->RewardMultiplier > 1) doubledWins.insert(Level());
        }
        if (Level() <= nextBreak) continue;
        nextBreak += levelsPerSitting;
        player.TakeABreak();
    }
    for (const CarsDB::Car& car : CarsDB::instance()->carsList) EXPECT_TRUE(car.isPassed()) << car.name;
    // Doubled wins bring stars sooner and so end the work sooner, which is why they are added
    // back: work until level 250 with 30 doubled wins is just enough.
    EXPECT_GE(lastLevelWithWork + std::ssize(doubledWins), 280) << "only doubled wins bring the last car's end nearer";
    Log::Info("The last car was finished at level {}, after {} doubled wins; {} stars are left.", lastLevelWithWork,
              doubledWins.size(), Stars());
    EXPECT_THAT(player.EntriesVisited(),
                testing::IsSupersetOf({"Race", "Ice", "Pig", "Sale", "Tour", "Desert", "Duel", "Pass", "Quests"}));
}
