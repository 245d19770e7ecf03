#include "game/framework/log/LogManager.h"

using namespace engine;

void LogManager::Put(LogLevel level, std::string_view tag, std::string_view message, fmt::format_args values,
                     bool hasValues) {
    if (!Enabled || level < Log::level) return;
    message = message.substr(0, 5000);
    std::string text(message);
    if (hasValues) {
        try {
            text = fmt::vformat(fmt::string_view(message.data(), message.size()), values);
        } catch (const fmt::format_error&) {
            // The message has braces of its own: it is written as it stands.
        }
    }
    Log::Write(level, std::string(tag) + " " + text);
}
