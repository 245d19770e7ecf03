// Unused: levels that play themselves are told in engine::Log, and `AutoPlayLevels` prints how each went.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Match3Core {

/// The log of levels that played themselves: one line each. It never stops the game: what fails is only reported.
class GameLogger {
public:
    static constexpr const char* LOG_FILE_NAME = "gameLog.txt";
    static constexpr std::uintmax_t MAX_LOG_FILE_SIZE = 10 * 1024 * 1024;

    static void LogLevelPassed(int level, int step, int totalStep);
    static void LogLevelFail(int level, int designSteps, int actualSteps);
    static void WriteLogSafely(std::string_view line);

    static std::filesystem::path GetLogDirectory();
    static std::filesystem::path GetLogFilePath();
    static std::vector<std::filesystem::path> GetLogFiles();
    static void ClearLogs();

    static void EnsureLogDirectoryExists();
    /// A log that has grown too large makes room for a new one.
    static void CheckLogRotation();

private:
    static void InitializeLogPath();  // at the first use in a run
};

}  // namespace Match3Core
