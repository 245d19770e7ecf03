#include "game/tools/GameTool.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Log.h"

namespace Match3Core {

REGISTER(GameTool)

namespace {
/// Runs a program to its end and answers what it wrote; the first line tells when it failed.
std::string OutputOf(std::vector<std::string> command) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC)) return "There is no way to read its output.";
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDERR_FILENO);
    std::vector<char*> words;
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    pid_t process = 0;
    const int problem = posix_spawnp(&process, words[0], &files, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    close(ends[1]);

    std::string text;
    char part[4096];
    for (ssize_t read; !problem && (read = ::read(ends[0], part, sizeof part)) > 0;) text.append(part, size_t(read));
    close(ends[0]);
    if (problem) return fmt::format("{} cannot be started: {}", command[0], std::strerror(problem));
    int status = 0;
    waitpid(process, &status, 0);
    return status ? "It failed.\n" + text : text;
}
}  // namespace

std::vector<std::string> GameTool::CommandFor(const std::string& dataFolder, const std::string& workbook) {
    std::string script = workbook == "AddMoves" ? "addMoves" : workbook;
    if (script != "addMoves")
        std::ranges::transform(script, script.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return {"python", fmt::format("{}/GameTools/Python/generate_{}.py", dataFolder, script),
            fmt::format("{}/GameTools/Excel/{}Config.xlsx", dataFolder, workbook),
            fmt::format("{}/Resources/Config/{}/", dataFolder, workbook)};
}

void GameTool::Export(std::string workbook) {
    const auto dataFolder =
        std::filesystem::path(engine::Assets::FindFile("levels/Level_1.json")).parent_path().parent_path();
    output->text = fmt::format("{}: {}", workbook, OutputOf(CommandFor(dataFolder.string(), workbook)));
    engine::Log::Info("command output {}", output->text);
}

}  // namespace Match3Core
