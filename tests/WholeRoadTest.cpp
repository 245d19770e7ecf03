#include "engine/services/Http.h"
#include "game/garage/cars/CarsDB.h"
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

    SteadyPlayer player;
    for (int nextBreak = levelsPerSitting; Level() <= lastLevel;) {
        player.Step();
        ASSERT_LT(player.StepsWithoutProgress(), patience) << player.LastSteps();
        ASSERT_THAT(errors.Unexpected(), testing::IsEmpty()) << player.LastSteps();
        if (Level() <= nextBreak) continue;
        nextBreak += levelsPerSitting;
        player.TakeABreak();
    }
    for (const CarsDB::Car& car : CarsDB::instance()->carsList) EXPECT_TRUE(car.isPassed()) << car.name;
    EXPECT_THAT(player.EntriesVisited(),
                testing::IsSupersetOf({"Race", "Ice", "Pig", "Sale", "Tour", "Desert", "Duel", "Pass", "Quests"}));
}
