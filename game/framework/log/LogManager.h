#pragma once

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "game/framework/log/LogTags.h"

namespace Orvanta::GameEngine::Libs::Log {

/// Log lines that begin with a tag and are at most 5000 characters long: `LogManager::Debug(LogTags::IO, "Saved {0}",
/// name)`. They go to the board's debug log, whatever their level.
class LogManager {
public:
    template <class... A> static void Debug(std::string_view tag, std::string_view message, const A&... values) {
        Log(tag, message, fmt::make_format_args(values...));
    }
    template <class... A> static void Warning(std::string_view tag, std::string_view message, const A&... values) {
        Log(tag, message, fmt::make_format_args(values...));
    }
    template <class... A> static void Error(std::string_view tag, std::string_view message, const A&... values) {
        Log(tag, message, fmt::make_format_args(values...));
    }

    static bool& Enabled() { return switches_->_enabled; }
    static bool& LogToConsole() { return switches_->_logToConsole; }

    /// Makes the log's object in the scene, unless logging is off. The first line does that too.
    static void Init();

    /// Where the lines go, and the one error: that the log's object could not be made. The board's debug log, which
    /// stands higher, sets this as the program starts.
    inline static void (*console)(engine::LogLevel level, std::string_view line) = nullptr;

    // --- the game itself calls none of these ---
    static void EnableNativeLogs() { Init(); }
    static void SetAutoSaveInterval(int interval_ms) { Init(); }

private:
    struct Switches {
        bool _enabled, _logToConsole;
        Switches() : _enabled(true), _logToConsole(true) {}
    };
    static void Log(std::string_view tag, std::string_view message, fmt::format_args values);

    inline static engine::PerRun<Switches> switches_;
};

/// Keeps the log's object through all scenes, until the game ends.
class LogManagerDestroyer : public engine::Component {
    FIELDS(LogManagerDestroyer, engine::Component)
    void Awake() override { GetObject().KeepAcrossScenes(); }
    void OnApplicationQuit() override { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); }
};

}  // namespace Orvanta::GameEngine::Libs::Log

using Orvanta::GameEngine::Libs::Log::LogManager;
