/*
 * Runs a Python generator on a workbook and shows what it wrote. Each button hands Export a
 * script, a workbook and an output folder; Export puts the data folder before them, and OutputOf
 * starts the process and collects its output. The result goes to the debug log and, if there is
 * one, to the label. All this happens within the button's call, which returns only when the
 * generator has ended.
 */
#include "game/tools/GameTool.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "game/Match3Core/runtime/DebugUtils.h"

namespace Match3Core {

REGISTER(GameTool)

namespace {
/// Runs a program to its end and answers what it wrote; the first line tells when it failed.
std::string OutputOf(std::vector<std::string> command) {
    int ends[2];
    // Closed on exec, so the program does not inherit the pipe's own two ends; the copies made by
    // adddup2 stay open as its output.
    if (pipe2(ends, O_CLOEXEC)) return "There is no way to read its output.";
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDOUT_FILENO);
    // Errors go into the same pipe, so a script's traceback appears in the text as well.
    posix_spawn_file_actions_adddup2(&files, ends[1], STDERR_FILENO);
    std::vector<char*> words;
    for (std::string& word : command) words.push_back(word.data());
    // The argument list must end with a null pointer. The others point into command, which must
    // not change before the spawn.
    words.push_back(nullptr);
    pid_t process = 0;
    // It answers an error number instead of setting errno, and looks for the program in PATH.
    const int problem = posix_spawnp(&process, words[0], &files, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    // The parent has to give up its writing end; otherwise the loop below would wait forever for
    // the end of the output.
    close(ends[1]);

    std::string text;
    char part[4096];
    // Reads until the pipe reports its end, in parts of up to 4096 bytes. This comes before
    // waitpid: a program that fills the pipe would stall if nobody read it.
    for (ssize_t read; !problem && (read = ::read(ends[0], part, sizeof part)) > 0;) text.append(part, size_t(read));
    close(ends[0]);
    if (problem) return fmt::format("{} cannot be started: {}", command[0], std::strerror(problem));
    int status = 0;
    waitpid(process, &status, 0);
    // A non-zero status means an exit code other than 0, or an end by a signal.
    return status ? "It failed.\n" + text : text;
}
}  // namespace

void GameTool::Export(const ProcessStartInfo& info) {
    // The folder comes without a slash at its end, which is why the paths that the buttons pass
    // begin with one.
    const std::string data = std::filesystem::path(engine::Assets::FindFile("palette.json")).parent_path();
    // Each path is one argument, whatever the folder is called.
    const std::vector<std::string> command{"python", data + std::string(info.script), data + std::string(info.workbook),
                                           data + std::string(info.outputFolder)};
    // Leaves out the program's name: only the three full paths are logged.
    DebugUtils::Log(DebugType::Other, info.logsArguments
                                          ? fmt::format("{}", fmt::join(command.begin() + 1, command.end(), " "))
                                          : "ProcessStartInfo");
    const std::string text = OutputOf(command);
    DebugUtils::Log(DebugType::Other, "command output {}", text);
    if (output) output->text = text;
}

void GameTool::BtnExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_plot.py", "/GameTools/Excel//PlotConfig.xlsx", "/Resources/Config/Plot/"});
}
void GameTool::BtnTaskExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_task.py", "/GameTools/Excel//TaskConfig.xlsx", "/Resources/Config/Task/"});
}
void GameTool::BtnLanguageExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_language.py", "/GameTools/Excel/LanguageConfig.xlsx",
            "/Resources/Config/Language/"});
}
void GameTool::BtnShopExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_shop.py", "/GameTools/Excel/ShopConfig.xlsx", "/Resources/Config/Shop/"});
}
void GameTool::BtnSaleExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_sale.py", "/GameTools/Excel/SaleConfig.xlsx", "/Resources/Config/Sale/"});
}
void GameTool::BtnItemExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_item.py", "/GameTools/Excel/ItemConfig.xlsx", "/Resources/Config/Item/"});
}
void GameTool::BtnIdleActionExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_idleaction.py", "/GameTools/Excel/IdleActionConfig.xlsx",
            "/Resources/Config/IdleAction/"});
}
void GameTool::BtnAddMovesExcelToJsonClicked() {
    // The last value asks Export to log the paths, as it does for roles and the editor too.
    Export({"/GameTools/Python/generate_addMoves.py", "/GameTools/Excel/AddMovesConfig.xlsx",
            "/Resources/Config/AddMoves/", true});
}
void GameTool::BtnRoleExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_role.py", "/GameTools/Excel/RoleConfig.xlsx", "/Resources/Config/Role/", true});
}
void GameTool::BtnEditorExcelToJsonClicked() {
    Export({"/GameTools/Python/generate_editor.py", "/GameTools/Excel/EditorConfig.xlsx", "/Resources/Config/Editor/",
            true});
}

}  // namespace Match3Core
