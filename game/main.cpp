/*
 * Turns the command line into options, starts the engine with them, and then either lets the
 * automatic player run its levels or loads the opening scenes and runs to the end, with a script
 * playing along if one was given. What Play returns is the exit code: 2 for options or a script
 * file that cannot be used, 1 for missing graphics or a failed script, and for the automatic
 * player whatever it answers.
 */
#include <cstdio>
#include <fstream>
#include <iostream>

#include "engine/app/Heap.h"
#include "engine/app/Script.h"
#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/storage/FolderClaim.h"
#include "game/framework/procedure/SampleScreen.h"
#include "game/Match3Core/levels/AutoPlay.h"
#include "game/Match3Core/levels/TestConfig.h"

namespace {

constexpr const char* help = R"(Wrenchvale

  --headless        no window, no sound, as fast as the processor allows
  --save DIR        where progress is kept
  --seed N          repeats the same chances
  --script FILE     plays by a script: wait, tap, drag, hold, key, expect, says, call, later, allow, shot, film, until, quit
  --screen NAME     opens one panel or scene with sample data
  --size WxH        the window's size
  --developer       shows the testers' panels, and the log's errors
  --auto A-B        lets the automatic player play these levels and tells how it went
)";

struct Options {
    engine::Settings settings{.headless = false, .fitsScreen = true};
    std::string script, screen, levels;
    bool isDeveloper = false;
};

std::string DefaultSaveFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    // An absolute path such as /data gives /data/wrenchvale; a relative one is passed over in
    // favour of HOME, and without HOME the folder lies under the current one.
    const bool isFolder = data && *data == '/';  // else it counts as not set
    return isFolder ? std::string(data) + "/wrenchvale" : std::string(home ? home : ".") + "/.local/share/wrenchvale";
}

/// Answers false for options that make no sense.
bool Read(int count, char** words, Options& options) {
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--headless" || word == "--developer") {
            (word == "--headless" ? options.settings.headless : options.isDeveloper) = true;
            continue;
        }
        // The options from here on take a value, so one that ends the line is refused. A lone
        // --help ends up here too, and Play tells it apart to answer 0.
        if (i + 1 == count) return false;
        const char* value = words[++i];
        if (word == "--save")
            options.settings.saveFolder = value;
        else if (word == "--seed")
            options.settings.seed = std::strtoull(value, nullptr, 10);
        else if (word == "--script")
            options.script = value;
        else if (word == "--screen")
            options.screen = value;
        else if (word == "--auto")
            options.levels = value;
        else if (word == "--size") {
            // Both numbers are needed: 800x600 reads two, while 800 alone reads one and is
            // refused. A given size also turns off the fitting to the screen.
            if (std::sscanf(value, "%dx%d", &options.settings.width, &options.settings.height) != 2) return false;
            options.settings.fitsScreen = false;
        } else
            return false;
    }
    return true;
}

int Play(int count, char** words) {
    Options options;
    if (!Read(count, words, options)) {
        std::cout << help;
        return count == 2 && std::string_view(words[1]) == "--help" ? 0 : 2;
    }
    std::string script;
    if (!options.script.empty()) {
        std::ifstream file(options.script);
        // On Linux a directory can be opened as a stream, so it has to be ruled out separately.
        if (!file || std::filesystem::is_directory(options.script)) {
            std::cerr << "There is no script " << options.script << "\n";
            return 2;
        }
        script.assign(std::istreambuf_iterator<char>(file), {});
        options.settings.pictures =
            script.find("shot ") != std::string::npos || script.find("film ") != std::string::npos;
    }
    // Headless runs and sample screens get no default folder here, so they are not pointed at the
    // player's usual progress.
    if (options.settings.saveFolder.empty() && !options.settings.headless && options.screen.empty())
        options.settings.saveFolder = DefaultSaveFolder();

    engine::KeepFreedMemory();
    engine::Application app(options.settings);
    if (!options.settings.headless && !app.graphics->Drawing()) {
        app.graphics->TellWhatIsMissing();
        return 1;
    }
    if (!options.levels.empty())
        return Match3Core::AutoPlayLevels(options.levels, options.settings.seed,
                                          [](const std::string& line) { std::cout << line << std::endl; });
    auto& tests = *engine::Single<Match3Core::TestConfig>();
    tests.isEnableDebug = tests.isShowBugWindow = options.isDeveloper;
    // Declared outside the condition below, because the routine started there runs on it during
    // RunToEnd and the last line asks it for the result.
    engine::Script played(script, options.script);
    SampleScreen::Choose(options.screen);
    if (options.isDeveloper) app.world->LoadScene("Testers");
    app.world->LoadScene("Boot");
    if (!options.script.empty()) engine::Tasks::Run(played.Run());
    app.RunToEnd();
    return !options.script.empty() && played.Failed();
}

}  // namespace

int main(int count, char** words) {
    try {
        return Play(count, words);
    } catch (const engine::FolderClaim::Taken& taken) {
        std::cerr << taken.what() << "\n";
        return 1;
    }
}
