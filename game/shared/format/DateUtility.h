#pragma once
#include <cstdint>
#include <string>

/// Remaining times as short texts, and questions to the calendar. Durations and points in time are ticks.
class DateUtility {
public:
    /// "1d 5h", "2h 7m" or "04:05", whichever fits; empty once no second is left.
    static std::string GetLeftTimeString(int64_t ticks);
    /// Every part that is not zero: "1d5m".
    static std::string GetLeftTimeString2(int64_t ticks);
    static std::string GetLeftMinutesString(int64_t ticks);  ///< minutes and seconds within the hour: "02:03"
    static std::string FormatTimeToMinute(float seconds);    ///< the same of seconds
    static std::string FormatTimeToHour(float seconds);      ///< hours within the day, minutes and seconds: "01:02:03"

    static int64_t GetDayZero(int64_t dateTime);      ///< midnight at which that day began
    static int64_t GetMondayTicks(int64_t dateTime);  ///< midnight at which that week's Monday began

    // --- the game itself calls none of these ---
    /// Whether today is a later day than that of a stored point in time: what TimeSpan::IsNewDay answers.
    static bool IsNewDay(int64_t ticks);
    static std::string GetLeftDateString(int64_t ticks);  ///< "End in 2d 3h"
    static int64_t GetLeftTimeSpanFromTicks(int64_t start, int64_t end) { return end - start; }
};
