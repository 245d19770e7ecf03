#include "game/Match3Core/levels/GameLogger.h"

#include <fstream>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/storage/Storage.h"

namespace Match3Core {

namespace fs = std::filesystem;

namespace {
std::string Line(const char* result, int level, int designSteps, int actualSteps) {
    const auto now = engine::Date::Of(engine::Clock::Now());
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02} [{}] LevelID:{} DesignSteps:{} ActualSteps:{}", now.year,
                       now.month, now.day, now.hour, now.minute, now.second, result, level, designSteps, actualSteps);
}

/// A log that has grown too large makes room for a new one.
void CheckLogRotation(const fs::path& file) {
    std::error_code missing;
    const auto size = fs::file_size(file, missing);
    if (missing || size <= GameLogger::MAX_LOG_FILE_SIZE) return;
    const auto now = engine::Date::Of(engine::Clock::Now());
    fs::rename(file, file.parent_path() / fmt::format("gameLog_backup_{:04}{:02}{:02}_{:02}{:02}{:02}.txt", now.year,
                                                      now.month, now.day, now.hour, now.minute, now.second));
}
}  // namespace

fs::path GameLogger::GetLogDirectory() { return engine::Application::Current().storage->files.Folder() / "logs"; }

void GameLogger::LogLevelPassed(int level, int step, int totalStep) {
    WriteLogSafely(Line("PASS", level, totalStep, step));
}
void GameLogger::LogLevelFail(int level, int designSteps, int actualSteps) {
    WriteLogSafely(Line("FAIL", level, designSteps, actualSteps));
}

void GameLogger::WriteLogSafely(std::string_view line) {
    try {
        fs::create_directories(GetLogDirectory());
        CheckLogRotation(GetLogFilePath());
        std::ofstream file(GetLogFilePath(), std::ios::app);
        file << line << '\n' << std::flush;
        if (!file) engine::Log::Error("The level log could not be written.");
    } catch (const fs::filesystem_error& error) {
        engine::Log::Error("The level log could not be written: {}", error.what());
    }
}

std::vector<fs::path> GameLogger::GetLogFiles() {
    std::vector<fs::path> files;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(GetLogDirectory(), error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    return files;
}

void GameLogger::ClearLogs() {
    std::error_code error;
    for (const fs::path& file : GetLogFiles())
        if (!fs::remove(file, error)) engine::Log::Error("{} could not be removed.", file.string());
}

}  // namespace Match3Core
