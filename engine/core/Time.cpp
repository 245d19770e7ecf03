/*
 * Keeps the frame clock and answers questions about wall-clock time and calendar dates. The state
 * of both clocks lives in the Application; only UtcNow, and what builds on it, copes without a
 * running one. UtcNow reads the system clock unless the application's clock is virtual, as Set
 * makes it; then it is a stored base plus the real seconds of the frame clock. Date works on ticks
 * alone.
 */
#include "engine/core/Time.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "engine/core/Application.h"

namespace engine {

namespace {
Time::State& Frames() { return Application::Current().time; }
constexpr float longestFrame = 0.1f, shortestFrame = 0.0001f;
}  // namespace

void Time::State::Advance(float seconds) {
    // Now and RealNow add up these clamped steps, so they fall behind the wall clock after a
    // stall: a frame of 3 s adds 0.1 s.
    realDelta = std::clamp(seconds, shortestFrame, longestFrame);
    delta = realDelta * scale;
    realNow += realDelta;
    now += delta;
    fixedRest += delta;
    ++frame;
}

float Time::Delta() { return Frames().delta; }
float Time::RealDelta() { return Frames().realDelta; }
double Time::Now() { return Frames().now; }
double Time::RealNow() { return Frames().realNow; }
float Time::Scale() { return Frames().scale; }
void Time::SetScale(float scale) { Frames().scale = std::max(0.0f, scale); }
int64_t Time::Frame() { return Frames().frame; }
int64_t Time::FixedSteps() { return Frames().fixedSteps; }

int64_t Clock::UtcNow() {
    if (Application::IsRunning())
        if (const State& clock = Application::Current().clock; clock.virtualTime)
            return clock.utc + int64_t(Application::Current().time.realNow * second);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return FromUnix(0) + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100;
}

int64_t Clock::ToLocal(int64_t utc) {
    const std::time_t seconds = ToUnix(utc);
    std::tm local{};
    localtime_r(&seconds, &local);
    return utc + local.tm_gmtoff * second;
}

int64_t Clock::Now() { return ToLocal(UtcNow()); }

void Clock::Set(int64_t utc) {
    Application& app = Application::Current();
    // Takes off the real seconds already played, which UtcNow adds back: at realNow 5 the base
    // lies 50,000,000 ticks below the wanted time.
    app.clock = {true, utc - int64_t(app.time.realNow * second)};
}

void Clock::Advance(double seconds) { Set(UtcNow() + int64_t(seconds * second)); }

Date Date::Of(int64_t ticks) {
    using namespace std::chrono;
    // Integer division rounds toward zero, so seconds before 1970 are shifted first: -1 gives
    // -86400 / 86400 = -1, the last day of 1969, and not day 0.
    const year_month_day date{sys_days{
        days{Clock::ToUnix(ticks) >= 0 ? Clock::ToUnix(ticks) / 86400 : (Clock::ToUnix(ticks) - 86399) / 86400}}};
    const int64_t inDay = ticks % Clock::day / Clock::second;
    return {int(date.year()),  int(unsigned(date.month())), int(unsigned(date.day())),
            int(inDay / 3600), int(inDay / 60 % 60),        int(inDay % 60)};
}

int64_t Date::Ticks() const {
    using namespace std::chrono;
    const sys_days days = std::chrono::year(year) / std::chrono::month(month) / std::chrono::day(day);
    return Clock::FromUnix(days.time_since_epoch().count() * 86400) +
           (hour * 3600 + minute * 60 + second) * Clock::second;
}

}  // namespace engine
