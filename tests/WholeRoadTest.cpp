// All the way by hand: ROAD_LEVELS=300 ./test WholeRoad
#include <malloc.h>

#include "engine/services/Http.h"
#include "game/garage/cars/CarsDB.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "tests/game/garage/HomeFixture.h"
#include "tests/SteadyPlayer.h"

using namespace engine;

namespace {
constexpr int levelsPerSitting = 5;
constexpr int patience = 900;  // steps of about a second

int Level() { return Match3Core::UserDataManager::Instance()->GetService().level; }
size_t CarsFinished() { return std::ranges::count_if(CarsDB::instance()->carsList, &CarsDB::Car::isPassed); }

using WholeRoad = HomeFixture;
}  // namespace

TEST_F(WholeRoad, ANewPlayerGetsFromLevelToLevelAndFromCarToCar) {
    const char* wish = std::getenv("ROAD_LEVELS");
    const int levels = wish ? std::atoi(wish) : 60;
    game.reset(); game = std::make_unique<Application>(Settings{.pictures = true, .saveFolder = folder.path / "p", .cloudFolder = folder.path / "cloud"});//DBG
    Local<LocalHttp>(game->services->http).answer = {200, R"({"success": true})", ""};
    ASSERT_TRUE(Boot(true));

    SteadyPlayer player;
    for (int nextBreak = levelsPerSitting; Level() <= levels;) {
        player.Step();
        if (player.StepsWithoutProgress() == patience - 1 || !errors.Unexpected().empty()) game->SavePicture("/tmp/lead/a.png");//DBG
        if (player.StepsWithoutProgress() == patience - 1) for (int i = 0; i < 300; ++i) if (GameModule::UI->IsOpen(UIType(i))) printf("ROAD open %s\n", std::string(NameOf(UIType(i))).c_str());//DBG
        ASSERT_LT(player.StepsWithoutProgress(), patience) << player.LastSteps();
        ASSERT_THAT(errors.Unexpected(), testing::IsEmpty()) << player.LastSteps();
        if (Level() <= nextBreak) continue;
        nextBreak += levelsPerSitting;
        player.TakeABreak();
        int objects = 0;
        World::Current().Visit([&](Object&) { ++objects; });
        printf("ROAD level %d stars %d coins %d cars %d objects %d heap %zu MB time %.0f cpu %ld\n", Level(), int(Stars()), int(Coins()), int(CarsFinished()), objects, mallinfo2().uordblks >> 20, Time::Now(), clock() / CLOCKS_PER_SEC);
        fflush(stdout);
    }
    for (auto& e : player.EntriesVisited()) printf("ENTRY %s\n", e.c_str());
}
