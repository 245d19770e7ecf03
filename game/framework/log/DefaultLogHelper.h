#pragma once
#include "game/framework/log/FrameworkLog.h"

/// Writes the framework's lines to the engine's log, each level in its colour.
class DefaultLogHelper : public FrameworkLog::ILogHelper {
public:
    DefaultLogHelper() { m_StringBuilder.reserve(1024); }
    void Log(FrameworkLogLevel level, std::string_view message) override;

private:
    void Write(engine::LogLevel channel, fmt::format_string<std::string_view&> line, std::string_view message);

    std::string m_StringBuilder;
};
