/*
 * Writes tagged lines to the console hook and makes the log's scene object when it is first
 * needed.
 */
#include "game/framework/log/LogManager.h"

using engine::Application;

namespace Orvanta::GameEngine::Libs::Log {

REGISTER(LogManagerDestroyer)

void LogManager::Init() {
    static engine::PerRun<bool> made;
    if (!Enabled() || *made || !Application::IsRunning() || Application::Current().IsQuitting()) return;
    try {
        engine::NewObject("[ LOG MANAGER ]")->Add<LogManagerDestroyer>();
        // Set only after success, so a failed attempt is repeated with the next line.
        made = true;
    } catch (const std::exception& error) {
        if (console) console(engine::LogLevel::Error, std::string("Error on initing LogManager:") + error.what());
    }
}

void LogManager::Log(std::string_view tag, std::string_view message, fmt::format_args values) {
    if (!Enabled()) return;
    Init();
    if (!LogToConsole() || !console) return;
    // The tag joins the message before the values go in: "[ I/O ]" and "Saved {0}" become "[ I/O ]
    // Saved {0}".
    std::string line = fmt::format("{:.5000}", fmt::format("{} {}", tag, message));  // counts characters, not bytes
    try {
        line = fmt::vformat(line, values);
    } catch (const fmt::format_error&) {
        // The message has braces of its own: it is written as it stands.
    }
    console(engine::LogLevel::Info, line);
}

}  // namespace Orvanta::GameEngine::Libs::Log
