#include "engine/core/Time.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

using ClockTest = EngineTest;

TEST_F(ClockTest, GoesAlongIntoAnotherTimeZoneWhileTheGameRuns) {
    const auto hoursAhead = [] { return Clock::ToLocal(0) / Clock::hour; };
    app.Step();
    EXPECT_EQ(hoursAhead(), 0);
    setenv("TZ", "Somewhere-9", 1);
    app.Step();
    EXPECT_EQ(hoursAhead(), 9);
    setenv("TZ", "UTC", 1);
    tzset();
}
