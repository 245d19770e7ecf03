#pragma once
#include "engine/core/Application.h"

enum class FrameworkLogLevel : int { Debug, Info, Warning, Error, Fatal };

/// The framework's log: `FrameworkLog::Debug("Loaded {0}", name)`, or any one value. Without a helper it writes
/// nothing.
class FrameworkLog {
public:
    /// Where the lines go.
    struct ILogHelper {
        virtual ~ILogHelper() = default;
        virtual void Log(FrameworkLogLevel level, std::string_view message) = 0;
    };
    static void SetLogHelper(std::shared_ptr<ILogHelper> helper) { helper_ = std::move(helper); }

    template <class... A> static void Debug(const A&... message) { Write(FrameworkLogLevel::Debug, message...); }

    // --- the game itself calls none of these ---
    /// What matters goes to engine::Log.
    template <class... A> static void Info(const A&... message) { Write(FrameworkLogLevel::Info, message...); }
    template <class... A> static void Warning(const A&... message) { Write(FrameworkLogLevel::Warning, message...); }
    template <class... A> static void Error(const A&... message) { Write(FrameworkLogLevel::Error, message...); }
    static void Fatal(std::string_view message) { Error(message); }

private:
    template <class T> static void Write(FrameworkLogLevel level, const T& message) {
        Put(level, "{}", fmt::make_format_args(message));
    }
    template <class T, class... More>
    static void Write(FrameworkLogLevel level, std::string_view format, const T& value, const More&... more) {
        Put(level, format, fmt::make_format_args(value, more...));
    }
    static void Put(FrameworkLogLevel level, std::string_view format, fmt::format_args values);

    inline static engine::PerRun<std::shared_ptr<ILogHelper>> helper_;
};
