// Unused: see GameLogger.h.
#include "game/Match3Core/levels/GameLogger.h"

#include <cstring>
#include <fstream>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/storage/Storage.h"

namespace Match3Core {

namespace fs = std::filesystem;
using engine::Log;

namespace {
engine::PerRun<fs::path> _logDirectory, _logFilePath;

std::string Line(const char* result, int level, int designSteps, int actualSteps) {
    const auto now = engine::Date::Of(engine::Clock::Now());
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02} [{}] LevelID:{} DesignSteps:{} ActualSteps:{}", now.year,
                       now.month, now.day, now.hour, now.minute, now.second, result, level, designSteps, actualSteps);
}
}  // namespace

/// Beside the saves, so that nothing that copies or wipes those takes it along.
void GameLogger::InitializeLogPath() {
    if (!_logDirectory->empty()) return;
    _logDirectory =
        (engine::Application::Current().storage->files.Folder() / "../Library/Logs/Match3").lexically_normal();
    _logFilePath = *_logDirectory / LOG_FILE_NAME;
    EnsureLogDirectoryExists();
}

fs::path GameLogger::GetLogDirectory() {
    InitializeLogPath();
    return *_logDirectory;
}

fs::path GameLogger::GetLogFilePath() {
    InitializeLogPath();
    return *_logFilePath;
}

void GameLogger::LogLevelPassed(int level, int step, int totalStep) {
    WriteLogSafely(Line("PASS", level, totalStep, step));
}

void GameLogger::LogLevelFail(int level, int designSteps, int actualSteps) {
    WriteLogSafely(Line("FAIL", level, designSteps, actualSteps));
}

void GameLogger::EnsureLogDirectoryExists() {
    std::error_code error;
    if (fs::create_directories(GetLogDirectory(), error)) Log::Info("创建日志目录: {}", GetLogDirectory().string());
    if (error) Log::Error("创建日志目录失败: {}", error.message());
}

void GameLogger::CheckLogRotation() {
    std::error_code error;
    const auto size = fs::file_size(GetLogFilePath(), error);
    if (error || size <= MAX_LOG_FILE_SIZE) return;
    const auto now = engine::Date::Of(engine::Clock::Now());
    const fs::path backup =
        GetLogDirectory() / fmt::format("gameLog_backup_{:04}{:02}{:02}_{:02}{:02}{:02}.txt", now.year, now.month,
                                        now.day, now.hour, now.minute, now.second);
    fs::rename(GetLogFilePath(), backup, error);
    if (error)
        Log::Error("日志轮转失败: {}", error.message());
    else
        Log::Info("日志文件已轮转: {}", backup.string());
}

void GameLogger::WriteLogSafely(std::string_view line) {
    EnsureLogDirectoryExists();
    CheckLogRotation();
    std::ofstream file(GetLogFilePath(), std::ios::app);
    file << line << '\n' << std::flush;
    if (!file) Log::Error("写入日志失败: {}", std::strerror(errno));
}

std::vector<fs::path> GameLogger::GetLogFiles() {
    std::vector<fs::path> files;
    std::error_code error;
    if (!fs::exists(GetLogDirectory(), error)) return files;
    for (const auto& entry : fs::directory_iterator(GetLogDirectory(), error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    if (error) Log::Error("获取日志文件列表失败: {}", error.message());
    return files;
}

void GameLogger::ClearLogs() {
    std::error_code error;
    if (!fs::exists(GetLogDirectory(), error)) return;
    const std::vector<fs::path> files = GetLogFiles();
    for (const fs::path& file : files)
        if (!fs::remove(file, error)) Log::Error("清理日志文件失败: {}", error.message());
    Log::Info("已清理 {} 个日志文件", files.size());
}

}  // namespace Match3Core
