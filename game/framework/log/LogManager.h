#pragma once
#include "engine/core/Log.h"
#include "game/framework/log/LogTags.h"

/// Log lines that begin with a tag and are at most 5000 characters long: `LogManager::Debug(LogTags::IO, "Saved {0}",
/// name)`.
class LogManager {
public:
    template <class... A> static void Debug(std::string_view tag, std::string_view message, const A&... values) {
        Write(engine::LogLevel::Debug, tag, message, values...);
    }
    template <class... A> static void Warning(std::string_view tag, std::string_view message, const A&... values) {
        Write(engine::LogLevel::Warning, tag, message, values...);
    }
    template <class... A> static void Error(std::string_view tag, std::string_view message, const A&... values) {
        Write(engine::LogLevel::Error, tag, message, values...);
    }

    inline static bool Enabled = true;

private:
    template <class... A>
    static void Write(engine::LogLevel level, std::string_view tag, std::string_view message, const A&... values) {
        Put(level, tag, message, fmt::make_format_args(values...), sizeof...(A) > 0);
    }
    static void Put(engine::LogLevel level, std::string_view tag, std::string_view message, fmt::format_args values,
                    bool hasValues);
};
