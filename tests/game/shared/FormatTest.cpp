#include <gtest/gtest.h>

#include <clocale>

#include "engine/core/Application.h"
#include "game/shared/format/Countdown.h"
#include "game/shared/format/DateUtility.h"
#include "game/shared/format/QzFormat.h"

using engine::Clock;
using engine::Date;

namespace {

constexpr int64_t Span(int64_t days, int64_t hours, int64_t minutes, int64_t seconds) {
    return days * Clock::day + hours * Clock::hour + minutes * Clock::minute + seconds * Clock::second;
}

TEST(QzFormat, GroupsAmountsInThrees) {
    const std::pair<int64_t, const char*> cases[]{{0, "0"},
                                                  {999, "999"},
                                                  {1000, "1 000"},
                                                  {1005, "1 005"},
                                                  {12345, "12 345"},
                                                  {1000000, "1 000 000"},
                                                  {1000005, "1 000 005"},
                                                  {1234567, "1 234 567"},
                                                  {-5000, "-5000"},
                                                  {2147483647, "2147 483 647"},
                                                  {1234567890123, "1234567 890 123"}};
    for (const auto& [price, text] : cases) EXPECT_EQ(QzFormat::FormatPrice(price, false), text);
    EXPECT_EQ(QzFormat::FormatPrice(5, true), "005");
}

TEST(QzFormat, NumbersDoNotFollowTheSystemsLanguage) {
    const char* used = nullptr;
    for (const char* name : {"de_DE.UTF-8", "fr_FR.UTF-8", "C.UTF-8"})
        if (!used) used = std::setlocale(LC_ALL, name);
    EXPECT_EQ(QzFormat::FormatPrice(1234567, false), "1 234 567");
    EXPECT_EQ(QzFormat::FormatPercent(0.456f), "45");
    std::setlocale(LC_ALL, "C");
}

TEST(QzFormat, ClockShowsOnlyTheUnitsThatASpanReaches) {
    const std::pair<int64_t, const char*> cases[]{{Span(0, 0, 0, 5), "00:05"},
                                                  {Span(0, 1, 2, 3), "01:02:03"},
                                                  {Span(1, 2, 3, 4), "01:02:03:04"},
                                                  {Span(0, 24, 0, 0), "01:00:00:00"},
                                                  {Span(3, 0, 5, 0), "03:00:05:00"}};
    for (const auto& [span, text] : cases) EXPECT_EQ(QzFormat::FormatTimeSpan(span), text);
}

TEST(QzFormat, ImplodeGluesAfterTheFirstPartWithText) {
    EXPECT_EQ(QzFormat::Implode({"", "a", "", "b"}, ","), "a,,b");
    EXPECT_EQ(QzFormat::Implode({}, ","), "");
}

TEST(QzFormat, ScriptTextsCannotLeaveTheirQuotes) {
    EXPECT_EQ(QzFormat::JavaScriptStringEncode("a & b/\x7f", true), "\"a & b/\x7f\"");
    EXPECT_EQ(QzFormat::JavaScriptStringEncode("a<b\t", true), R"("a\u003cb\t")");
    EXPECT_EQ(QzFormat::JavaScriptStringEncode("\"'\\\x01\n\xc3\xa9", false), "\\\"\\u0027\\\\\\u0001\\n\xc3\xa9");
    EXPECT_EQ(QzFormat::JavaScriptStringEncode("", true), "\"\"");
}

TEST(DateUtility, RemainingTimes) {
    struct {
        int64_t ticks;
        const char *left, *left2, *date, *minutes;
    } const cases[]{
        {Span(1, 5, 3, 0), "1d 5h", "1d5h3m", "End in 1d 5h", "03:00"},
        {Span(0, 2, 7, 0), "2h 7m", "2h7m", "End in 0d 2h", "07:00"},
        {Span(0, 0, 4, 5), "04:05", "4m5s", "End in 0d 0h", "04:05"},
        {Span(0, 0, 0, 59), "00:59", "59s", "End in 0d 0h", "00:59"},  // the last minute counts down too
        {Clock::second - 1, "", "", "End in 0d 0h", "00:00"},
        {0, "", "", "End in 0d 0h", "00:00"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(DateUtility::GetLeftTimeString(c.ticks), c.left);
        EXPECT_EQ(DateUtility::GetLeftTimeString2(c.ticks), c.left2);
        EXPECT_EQ(DateUtility::GetLeftDateString(c.ticks), c.date);
        EXPECT_EQ(DateUtility::GetLeftMinutesString(c.ticks), c.minutes);
    }
    EXPECT_EQ(DateUtility::GetLeftTimeString(-Span(0, 0, 5, 0)), "");
    EXPECT_EQ(DateUtility::GetLeftTimeSpanFromTicks(Span(1, 23, 0, 0), Span(2, 1, 0, 0)), Span(0, 2, 0, 0));
    EXPECT_EQ(DateUtility::FormatTimeToMinute(3700), "01:40");
    EXPECT_EQ(DateUtility::FormatTimeToMinute(59.9996f), "01:00");  // to the nearest thousandth
    EXPECT_EQ(DateUtility::FormatTimeToHour(90061), "01:01:01");
    EXPECT_EQ(Countdown::Hours(Span(3, 7, 59, 54)), "79:59:54");
}

TEST(DateUtility, AWeekRunsFromMondayToSunday) {
    const int64_t monday = Date{2026, 12, 21}.Ticks();
    for (int day = 0; day < 7; ++day)
        EXPECT_EQ(DateUtility::GetMondayTicks(monday + day * Clock::day + 13 * Clock::hour), monday) << day;
    EXPECT_EQ(DateUtility::GetMondayTicks(monday + 7 * Clock::day), monday + 7 * Clock::day);
}

TEST(DateUtility, ANewDayBeginsAtMidnight) {
    const engine::Application application;
    Clock::Set(Date{2026, 12, 26, 0, 0, 30}.Ticks());
    const int64_t midnight = Clock::Today();
    EXPECT_TRUE(DateUtility::IsNewDay(midnight - Clock::minute));
    EXPECT_FALSE(DateUtility::IsNewDay(midnight));
    Clock::Advance(double(midnight + Clock::day - Clock::Now()) / Clock::second - 1);
    EXPECT_FALSE(DateUtility::IsNewDay(midnight + Clock::second));
    Clock::Advance(1);
    EXPECT_TRUE(DateUtility::IsNewDay(midnight + Clock::second));
}

}  // namespace
