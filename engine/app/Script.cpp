/*
 * Plays a game from a text of steps, one to a line. The constructor splits the text into words,
 * Run takes the steps in order, and Do carries one out and leaves what went wrong in `problem`,
 * empty when all is well. The first problem ends the script through Fail; with or without one, the
 * application is told to quit.
 */
#include "engine/app/Script.h"

#include <sstream>

#include "engine/app/DrawUnseen.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"

namespace engine {

// A # starts a remark. Lines without words make no step but are counted, so that a step keeps its
// line in the text for Fail.
Script::Script(std::string_view text, std::string name) : name_(std::move(name)) {
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line.substr(0, line.find('#')));
        Step step{number, {}};
        for (std::string word; words >> word;) step.words.push_back(word);
        if (!step.words.empty()) steps_.push_back(std::move(step));
    }
}

void Script::Fail(const Step& step, std::string_view why) {
    std::string text;
    for (const std::string& word : step.words) text += " " + word;
    Log::Error("{}:{}:{}: {}", name_, step.line, text, why);
    failed_ = true;
    Application::Current().Quit();
}

namespace {
// Joins with single spaces, however many the script had between the words; empty when there are no
// words from `first` on.
std::string WordsFrom(size_t first, const std::vector<std::string>& words) {
    std::string text;
    for (size_t i = first; i < words.size(); ++i) text += (i > first ? " " : "") + words[i];
    return text;
}

/// Answers what is wrong with the text of an object, against the words from the third on.
std::string Compare(const Object& object, const std::vector<std::string>& words) {
    // In "says Score 12 points" the object is Score and the text "12 points", which must match in
    // full.
    const std::string wanted = WordsFrom(2, words);
    const Ref<Label> label = object.GetInChildren<Label>();
    if (!label) return "it has no text";
    return label->text == wanted ? "" : "it says \"" + label->text + "\"";
}

/// Of an object, or a place on the window like 960,540, from the lower left corner.
std::optional<Vec2> PlaceOf(const std::string& word) {
    // An object of that name goes before a reading as coordinates.
    if (const Ref<Object> object = FindObject(word)) return Interface::WindowPosition(*object);
    Vec2 place;
    if (std::sscanf(word.c_str(), "%f,%f", &place.x, &place.y) == 2) return place;
    return {};
}

/// Calls an operation of an object's first component; answers what went wrong.
std::string Operate(const Object& object, const std::string& operation) {
    try {
        // Needs an object with at least one component, which Do makes sure of.
        return Call{operation}(*object.Components().front()) ? "" : "it has no such operation";
    } catch (const std::exception& error) {
        return error.what();  // the script must end, not stand still
    }
}

// Runs beside the script, so the steps that follow are filmed. The name is taken by value because
// the routine outlives the step that started it. The first picture comes after one interval and is
// numbered 01.
Routine Film(std::string name, int count, float interval) {
    for (int i = 1; i <= count; ++i) {
        co_await Seconds(interval);
        Application::Current().SavePicture(fmt::format("{}{:02}.png", name, i));
    }
}
}  // namespace

Routine Script::Run() {
    for (const Step& step : steps_) {
        // Ends the script without failing; the steps after it are not reached.
        if (step.words[0] == "quit") break;
        std::string problem;
        co_await Do(step.words, problem);
        // After every step, even a failed one, so that errors in drawing come up in headless runs
        // too.
        if (Application::Current().settings.headless) DrawUnseen();
        if (!problem.empty()) {
            Fail(step, problem);
            co_return;
        }
    }
    Application::Current().Quit();
}

// "until Shop tap Next ; wait 1" taps and waits in turn until there is an object Shop. The
// semicolon must stand as a word of its own. A problem in one of the steps ends the whole.
Routine Script::Repeat(const Words& words, std::string& problem) {
    constexpr double patience = 600;
    std::vector<Words> round(1);
    for (size_t i = 2; i < words.size(); ++i)
        words[i] == ";" ? void(round.emplace_back()) : round.back().push_back(words[i]);
    // This also catches an "until" without steps, and as the loop tests `problem` first, words[1]
    // is not read when it is missing.
    if (std::ranges::any_of(round, &Words::empty)) problem = "a step is missing";

    const double end = Time::RealNow() + patience;
    // The object is looked for before each step, so none is carried out when it is there already.
    for (size_t i = 0; problem.empty() && !FindObject(words[1]); ++i) {
        co_await Do(round[i % round.size()], problem);
        // Lets the game go on even when the step itself took no time.
        co_await NextFrame();
        if (Time::RealNow() > end) problem = "it never came";
    }
}

// Words that are missing read as empty, and numbers then take their default. The steps run by
// Repeat come through here too.
Routine Script::Do(const Words& words, std::string& problem) {
    const auto word = [&](size_t i) { return i < words.size() ? words[i] : std::string(); };
    const auto number = [&](size_t i, float otherwise) {
        return word(i).empty() ? otherwise : std::strtof(word(i).c_str(), nullptr);
    };
    const std::string& what = words[0];

    if (what == "wait") {
        co_await RealSeconds(number(1, 0));
    } else if (what == "tap" || what == "expect" || what == "says" || what == "call") {
        // Buttons may still be covered or on their way in: try until it works or the time is over.
        const double end = Time::RealNow() + (what == "tap" || what == "expect" ? number(2, 10) : 10);
        while (true) {
            const Ref<Object> object = FindObject(word(1));
            // Set anew in every try, so that only the last one counts. There is at least one try,
            // even with a patience of 0.
            problem = !object || (what == "call" && object->Components().empty()) ? "there is no such object"
                      : what == "tap"                                             ? Touches::Tap(object)
                      : what == "says"                                            ? Compare(*object, words)
                                                                                  : "";
            if (problem.empty() || Time::RealNow() > end) break;
            co_await NextFrame();
        }
        // Called once, outside the loop: an operation that fails is not tried again.
        if (problem.empty() && what == "call") problem = Operate(*FindObject(word(1)), word(2));
    } else if (what == "drag") {
        const auto from = PlaceOf(word(1)), to = PlaceOf(word(2));
        const Vec2 window(Graphics::Current().Width(), Graphics::Current().Height());
        // The edges of the window count as inside.
        const auto isInside = [&](Vec2 place) { return glm::clamp(place, Vec2(0), window) == place; };
        if (!from || !to)
            problem = "there is no such object";
        else if (!isInside(*from) || !isInside(*to))
            problem = "that is outside the window";
        else
            Input::Drag(*from, *to);
    } else if (what == "hold") {
        if (const auto place = PlaceOf(word(1)))
            Input::Drag(*place, *place, float(number(2, 1)));
        else
            problem = "there is no such object";
    } else if (what == "later") {
        // Given in hours, a day by default: 24 * 3600 = 86400 seconds.
        Clock::Advance(number(1, 24) * 3600);
    } else if (what == "key") {
        Input::Key(word(1));
    } else if (what == "shot") {
        if (!Application::Current().SavePicture(word(1))) problem = "no picture can be taken";
        co_await NextFrame();  // it is taken when this one ends, and shows nothing of the steps that follow
    } else if (what == "film") {
        // By default 12 pictures, 0.1 seconds apart.
        Tasks::Run(Film(word(1), int(number(2, 12)), number(3, 0.1f)));
    } else if (what == "allow") {
        errors_.Allow(WordsFrom(1, words));
    } else if (what == "until") {
        co_await Repeat(words, problem);
    } else {
        problem = "there is no such step";
    }
    // A problem of the step itself goes before a logged error, which fails even a step that
    // worked.
    if (problem.empty() && !errors_.Unexpected().empty()) problem = "the game logged an error";
    // Input that a step started is played to its end before the next step begins.
    co_await Until([] { return !Input::IsPlaying(); });
}

}  // namespace engine
