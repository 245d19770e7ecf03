#pragma once
#include <string_view>

#include "engine/core/Application.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"

namespace Match3Core {

ENUM(DebugType, int, Battle, Effect, NetWork, Plot, IO, UI, SDK, Other, Drop)
/// What kind of entry of the program's log something is.
ENUM(LogType, int, Error, Assert, Warning, Log, Exception)

/// The board's log, in channels: `DebugUtils::Log(DebugType::Battle, "Dropped {0}", count)`, or any one value. Errors
/// are always written; lines, warnings and assertions only in debug mode, and cost nothing without it. The game never
/// enters that: what its log shall always tell goes through engine::Log.
class DebugUtils {
public:
    template <class... A> static void Log(DebugType type, const A&... message) {
        if (Prints(type)) Write(engine::LogLevel::Info, type, Text(message...));
    }
    template <class... A> static void LogWarning(DebugType type, const A&... message) {
        if (Prints(type)) Write(engine::LogLevel::Warning, type, Text(message...));
    }
    template <class... A> static void LogError(DebugType type, const A&... message) {
        Write(engine::LogLevel::Error, type, Text(message...));
    }
    static void Assert(bool cond, std::string_view message);

    inline static engine::PerRun<bool> DebugMode;

    // --- the game itself calls none of these ---
    /// Switches debug mode as the test configuration says.
    static void Init();

    /// Copies errors and exceptions of the program's log to the testers' window.
    static void ProcessExceptionReport(std::string_view message, std::string_view stackTrace, LogType type);
    static void ProcessExceptionReportCustom(std::string_view message);
    static void LogOnScreen(std::string_view message, LogType type, std::string_view stackTrace);

    /// The testers' window, which stands on a higher floor, listens to this.
    inline static engine::PerRun<engine::Event<std::string_view>> posted;

private:
    template <class T> static std::string Text(const T& value) { return Format("{}", fmt::make_format_args(value)); }
    template <class T, class... More>
    static std::string Text(std::string_view format, const T& value, const More&... more) {
        return Format(format, fmt::make_format_args(value, more...));
    }
    static std::string Format(std::string_view format, fmt::format_args values);
    static bool Prints(DebugType type);
    static void Write(engine::LogLevel level, DebugType type, std::string_view text);
};

}  // namespace Match3Core
