// Unused: the game's packages write to engine::Log.
#pragma once

#include "engine/storage/AssetPackage.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/log/FrameworkLog.h"

/// Leads a package's lines into the framework's log. The game's own three start without it.
class AssetLogger : public engine::IPackageLog {
public:
    void Log(const std::string& message) override { FrameworkLog::Info(message); }
    void Warning(const std::string& message) override { FrameworkLog::Warning(message); }
    void Error(const std::string& message) override { FrameworkLog::Error(message); }
    void Exception(const std::exception& exception) override { throw FrameworkException(exception.what()); }
};
