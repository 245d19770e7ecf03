/*
 * Turns tick durations into short texts and finds the start of a day or week. The duration texts
 * build on Parts, which splits ticks into days and the remainders below them. Durations given as
 * float seconds pass through TicksOf first.
 */
#include "game/shared/format/DateUtility.h"

#include "engine/core/Time.h"
#include "game/shared/timing/TimeSpan.h"

using engine::Clock;
using engine::Date;

namespace {

/// A duration as whole days and what is left of the day.
struct Parts {
    int64_t days, hours, minutes, seconds;

    explicit Parts(int64_t ticks)
        : days(ticks / Clock::day),
          hours(ticks / Clock::hour % 24),
          minutes(ticks / Clock::minute % 60),
          seconds(ticks / Clock::second % 60) {}
};

// Rounds to whole milliseconds before going to ticks, so float noise does not cost a second:
// 59.9996 becomes 60000 ms and reads "01:00". `Clock::second` has to be a multiple of 1000.
int64_t TicksOf(float seconds) { return std::llround(double(seconds) * 1000) * (Clock::second / 1000); }

}  // namespace

std::string DateUtility::GetLeftTimeString(int64_t ticks) {
    const Parts left(ticks);
    if (left.days >= 1) return fmt::format("{}d {}h", left.days, left.hours);
    if (left.hours >= 1) return fmt::format("{}h {}m", left.hours, left.minutes);
    // Reached below one hour, so leaving out the hours loses nothing here. Negative durations end
    // up here too and give the empty text.
    return ticks >= Clock::second ? GetLeftMinutesString(ticks) : "";
}

std::string DateUtility::GetLeftTimeString2(int64_t ticks) {
    const Parts left(ticks);
    std::string text;
    // Zero parts are skipped even in the middle: one day and five minutes is "1d5m". Less than a
    // second gives an empty text.
    for (auto [number, unit] : {std::pair(left.days, 'd'), {left.hours, 'h'}, {left.minutes, 'm'}, {left.seconds, 's'}})
        if (number > 0) text += fmt::format("{}{}", number, unit);
    return text;
}

std::string DateUtility::GetLeftDateString(int64_t ticks) {
    const Parts left(ticks);
    return fmt::format("End in {}d {}h", left.days, left.hours);
}

std::string DateUtility::GetLeftMinutesString(int64_t ticks) {
    const Parts left(ticks);
    return fmt::format("{:02}:{:02}", left.minutes, left.seconds);
}

// The sign is dropped, so -5 reads "00:05". Whole hours are dropped as well: 3723 seconds is
// "02:03", where FormatTimeToHour gives "01:02:03".
std::string DateUtility::FormatTimeToMinute(float seconds) { return GetLeftMinutesString(std::abs(TicksOf(seconds))); }

std::string DateUtility::FormatTimeToHour(float seconds) {
    const Parts left(std::abs(TicksOf(seconds)));
    return fmt::format("{:02}:{:02}:{:02}", left.hours, left.minutes, left.seconds);
}

// The integer division cuts off the time of day; this needs tick 0 to be a midnight.
int64_t DateUtility::GetDayZero(int64_t dateTime) { return dateTime / Clock::day * Clock::day; }

int64_t DateUtility::GetMondayTicks(int64_t dateTime) {
    // Weekdays count from Sunday, the last day of its week.
    const int sinceMonday = (Date::DayOfWeek(dateTime) + 6) % 7;
    // A Wednesday is 3, so (3 + 6) % 7 goes back 2 days; a Sunday is 0 and goes back 6.
    return GetDayZero(dateTime) - sinceMonday * Clock::day;
}

bool DateUtility::IsNewDay(int64_t ticks) { return TimeSpan::IsNewDay(ticks); }
