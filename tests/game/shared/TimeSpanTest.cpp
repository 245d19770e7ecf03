#include "game/shared/timing/TimeSpan.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Time.h"

using namespace engine;

namespace {

constexpr int64_t hour = Clock::hour, day = Clock::day, year = 365 * day;
const int64_t noon = Date{2026, 5, 4, 12}.Ticks();

/// Six hours begin at noon. Then the clock shows other times, counted from there.
TEST(TimeSpan, OutlivesAClockThatJumps) {
    const struct {
        const char* name;
        std::vector<int64_t> shown;
        int64_t left;  // in the end
        bool isNewDay;
    } cases[]{
        {"it goes on", {hour}, 5 * hour, false},
        {"it ends", {6 * hour}, 0, false},
        {"it ended yesterday", {12 * hour}, 0, true},
        {"two hours behind", {-2 * hour}, 6 * hour, false},
        {"two hours behind for a moment", {-2 * hour, hour}, 5 * hour, false},
        {"three days behind", {-3 * day}, 6 * hour, false},
        {"three days behind for a moment", {-3 * day, hour}, 5 * hour, false},
        {"ten years behind", {-10 * year}, 6 * hour, false},
        {"ten years behind for a moment", {-10 * year, hour}, 5 * hour, false},
        {"the same, and later two hours behind", {-10 * year, hour, -2 * hour}, 6 * hour, false},
        {"a day ahead for a moment", {day, hour}, 5 * hour, false},
        {"400 days ahead for a moment", {400 * day, hour}, 5 * hour, false},
        {"begun while it was ahead, and it goes on", {-400 * day, -400 * day + 2 * hour}, 4 * hour, false},
        {"begun while it was ahead, and it ends", {-400 * day, -400 * day + 6 * hour}, 0, false},
        {"begun while it was ahead, a day later", {-400 * day, -399 * day}, 0, true},
        {"set back twice", {-day, -400 * day, -400 * day + hour}, 5 * hour, false},
    };
    for (const auto& [name, shown, left, isNewDay] : cases) {
        SCOPED_TRACE(name);
        Application application;
        const TimeSpan span{noon, 6 * hour};
        for (const int64_t sinceNoon : shown) {
            Clock::Set(noon + sinceNoon);
            EXPECT_LE(span.Left(), span.length);
            EXPECT_GE(span.Elapsed(), 0);
            TimeSpan::IsNewDay(noon);  // the game looks at every moment
        }
        EXPECT_EQ(span.Left(), left);
        EXPECT_EQ(span.IsRunning(), left > 0);
        EXPECT_EQ(span.End() > Clock::Now(), left > 0);
        EXPECT_EQ(TimeSpan::IsNewDay(noon), isNewDay);
    }
}

TEST(TimeSpan, ADayThatWasUsedAheadOfItsTimeIsNoNewOneWhenItComes) {
    Application application;
    std::string news;
    for (const int64_t sinceUse : {-day, int64_t(0), day}) {
        Clock::Set(noon + sinceUse);
        news += TimeSpan::IsNewDay(noon) ? "new " : "old ";
    }
    EXPECT_EQ(news, "old old new ");
}

}  // namespace
