#pragma once
#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };

/// The program's log. Tests and tools may watch it; nothing else reads it.
class Log {
public:
    template <class... A> static void Debug(fmt::format_string<A...> text, A&&... values) {
        if (level <= LogLevel::Debug) Write(LogLevel::Debug, fmt::format(text, std::forward<A>(values)...));
    }
    template <class... A> static void Info(fmt::format_string<A...> text, A&&... values) {
        if (level <= LogLevel::Info) Write(LogLevel::Info, fmt::format(text, std::forward<A>(values)...));
    }
    template <class... A> static void Warning(fmt::format_string<A...> text, A&&... values) {
        Write(LogLevel::Warning, fmt::format(text, std::forward<A>(values)...));
    }
    template <class... A> static void Error(fmt::format_string<A...> text, A&&... values) {
        Write(LogLevel::Error, fmt::format(text, std::forward<A>(values)...));
    }
    /// Writes the text as it stands, from any thread.
    static void Write(LogLevel level, std::string_view text);

    inline static LogLevel level = LogLevel::Info;
    /// Called with every line that is written; answers whether it took the line.
    inline static std::function<bool(LogLevel, std::string_view)> listener;
};

}  // namespace engine
