#pragma once
#include <cstdint>

/// A span of time that a save knows by its start: a race, an offer, the days of a bank. Ticks of the local clock.
///
/// Devices show wrong dates: for a moment, or until somebody puts them right. All features judge that in one way (only
/// boosters that cost nothing for a time, and doubled rewards, go by the clock as it is: PlayerInventory):
/// - Nothing that is stored changes because of the clock. When the right date is back, all is as it was.
/// - A start in the future counts as the moment at which it was first seen there. So no more is left than the whole
///   length, and it runs out also if the clock is never put right.
/// - A stored day in the future likewise counts as today, and tomorrow is a new one.
/// - What was won, used and taken stays so, under whatever date that was: only a new span or day brings something new.
///
/// The moment of first sight is kept beside the save until the clock has reached the start. So whoever shows a span
/// only now and then looks at it at login too.
struct TimeSpan {
    int64_t start = 0;  // as it is stored; 0 for never
    int64_t length = 0;

    int64_t Begin() const { return Counted(start); }
    int64_t End() const { return Begin() + length; }  // for countdowns
    int64_t Elapsed() const;                          // never negative; goes on after the end
    int64_t Left() const;                             // from `length` down to 0
    bool IsRunning() const { return Left() > 0; }

    /// What a stored moment counts as: itself, or if it lies in the future, when that was first seen. Never after now.
    static int64_t Counted(int64_t moment);
    /// The same of days: the midnight at which the day of a stored moment began, never after today's.
    static int64_t CountedDay(int64_t moment);
    /// Whether a day has begun since that of a stored moment.
    static bool IsNewDay(int64_t moment);
};
