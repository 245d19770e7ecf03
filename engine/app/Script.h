#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ErrorWatch.h"
#include "engine/core/Routine.h"

namespace engine {

/// Plays the game as a player would, one step a line:
///
///     wait 1.5              expect NAME [seconds]     tap NAME [seconds]     drag FROM TO
///     key back              shot FILE.png             call NAME OPERATION    says NAME TEXT
///     later HOURS           hold NAME [seconds]       allow TEXT             quit
///     film NAME [count] [seconds apart]: takes NAME01.png, NAME02.png, ... while the next steps are played
///     until NAME STEP ; STEP ...: does these steps again and again until NAME is shown, for ten minutes at most
///
/// NAME is an object's path or its tail. FROM and TO may also be places like 960,540, from the window's lower left
/// corner. Steps that need an object wait for it, ten seconds unless said otherwise;
/// a step that cannot be done ends the run with a failure that names it. So does an error in the log, unless an
/// `allow` step before it named a piece of its text.
class Script {
public:
    explicit Script(std::string_view text, std::string name = "script");

    /// Runs beside the game; quits the application at the end of the script, or at a step that failed.
    Routine Run();
    bool Failed() const { return failed_ || !errors_.Unexpected().empty(); }

private:
    using Words = std::vector<std::string>;
    struct Step {
        int line;
        Words words;
    };
    // They leave `problem` empty when all went well.
    Routine Do(const Words& words, std::string& problem);
    Routine Repeat(const Words& words, std::string& problem);
    void Fail(const Step& step, std::string_view why);

    std::string name_;
    std::vector<Step> steps_;
    ErrorWatch errors_;
    bool failed_ = false;
};

}  // namespace engine
