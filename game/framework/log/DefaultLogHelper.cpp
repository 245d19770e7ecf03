/*
 * Picks a colour template and an engine channel for each framework level, then fills the template
 * into one reused buffer and hands it to the engine's log.
 */
#include "game/framework/log/DefaultLogHelper.h"

using engine::LogLevel;

void DefaultLogHelper::Log(FrameworkLogLevel level, std::string_view message) {
    switch (level) {
        case FrameworkLogLevel::Debug:
            // Debug shares the engine's Info channel. The inner text is a temporary, which lives
            // until Write returns.
            return Write(LogLevel::Info, "<color=gray><b>[Debug] ► </b></color> - <color=#00FF18>{0}</color>",
                         fmt::format("<color=#888888>{0}</color>", message));
        case FrameworkLogLevel::Info:
            return Write(LogLevel::Info, "<color=gray><b>[INFO] ► </b></color> - <color=gray>{0}</color>", message);
        case FrameworkLogLevel::Warning:
            return Write(LogLevel::Warning, "<color=#FF9400><b>[WARNING] ► </b></color> - <color=yellow>{0}</color>",
                         message);
        case FrameworkLogLevel::Error:
        case FrameworkLogLevel::Fatal:
            return Write(LogLevel::Error, "<color=red><b>[ERROR] ► </b></color> - <color=red>{0}</color>", message);
    }
}

void DefaultLogHelper::Write(LogLevel channel, fmt::format_string<std::string_view&> line, std::string_view message) {
    // Lines below the engine's level stop here, before the template is filled.
    if (channel < engine::Log::level) return;
    m_StringBuilder.clear();
    fmt::format_to(std::back_inserter(m_StringBuilder), line, message);
    engine::Log::Write(channel, m_StringBuilder);
}
