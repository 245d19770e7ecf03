#pragma once
#include <cstdint>
#include <string>

namespace engine {

/// The frame clock. Seconds; "real" ones do not follow the game's speed. All of it stands still between frames.
class Time {
public:
    static float Delta();      // scaled by Scale
    static float RealDelta();  // never 0, and capped after a stall
    static double Now();       // scaled time since the start
    static double RealNow();
    static float Scale();  // 0 pauses the game
    static void SetScale(float scale);
    static int64_t Frame();  // the first is 1
    static constexpr float fixedDelta = 0.02f;
    static int64_t FixedSteps();

    struct State {
        float delta = 0, realDelta = 0, scale = 1, fixedRest = 0;
        double now = 0, realNow = 0;
        int64_t frame = 0, fixedSteps = 0;

        void Advance(float seconds);
    };
};

/// Points in time as 64-bit counts of 100 ns since the start of year 1, and their calendar parts.
/// Tests set the clock; a headless run's clock goes with its frames.
class Clock {
public:
    static constexpr int64_t second = 10'000'000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;

    static int64_t Now();  // local
    static int64_t UtcNow();
    static int64_t Today() { return Now() / day * day; }
    static int64_t ToLocal(int64_t utc);
    static int64_t FromUnix(int64_t seconds) { return (seconds + 62'135'596'800) * second; }
    static int64_t ToUnix(int64_t ticks) { return ticks / second - 62'135'596'800; }

    static void Set(int64_t utc);  // from here on time goes with the frames
    static void Advance(double seconds);

    struct State {
        bool virtualTime = false;
        int64_t utc = 0;
    };
};

struct Date {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;

    static Date Of(int64_t ticks);
    int64_t Ticks() const;
    /// Sunday is 0.
    static int DayOfWeek(int64_t ticks) { return int((ticks / Clock::day + 1) % 7); }
};

}  // namespace engine
