#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

using ClockTest = EngineTest;

TEST_F(ClockTest, GoesAlongIntoAnotherTimeZoneWhileTheGameRuns) {
    std::vector<int64_t> hoursAhead;
    Tasks::Run([&]() -> Routine {
        for (const char* zone : {"Somewhere-9", "UTC"}) {
            setenv("TZ", zone, 1);
            co_await NextFrame();
            hoursAhead.push_back(Clock::ToLocal(0) / Clock::hour);
        }
        app.Quit();
    });
    app.RunToEnd();
    EXPECT_THAT(hoursAhead, testing::ElementsAre(9, 0));
}
