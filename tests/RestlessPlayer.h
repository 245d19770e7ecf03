#pragma once
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tests/Reach.h"

/// Plays the running application without sense or patience: presses, drags, goes back, taps twice and moves the clock.
/// It knows no screen; it finds whatever handles touches and can be reached, and likes best what it tried least.
class RestlessPlayer {
public:
    /// `restart` ends the application and starts the next one.
    RestlessPlayer(uint64_t seed, std::function<void()> restart);

    /// Something that fingers would need too long for, done in about `percent` of the steps. `act` answers whether
    /// it was possible just now.
    void AddWhim(std::string name, int percent, std::function<bool()> act);

    /// Does one thing and lets a little time go. False when there is no way on: nothing can be pressed, or nothing
    /// that is pressed leads anywhere.
    bool Step();

    std::string LastSteps() const;
    size_t ThingsTried() const { return tries_.size(); }

private:
    using Target = Reach::Target;
    struct Whim {
        std::string name;
        int percent;
        std::function<bool()> act;
    };

    std::vector<Target> WaitForTargets();
    bool GoesNowhere(const std::vector<Target>& targets);
    void Touch(const std::vector<Target>& targets);
    void Note(const std::string& step);

    engine::Random random_;
    std::function<void()> restart_;
    std::vector<Whim> whims_;
    std::map<std::string, int> tries_;  // by path
    std::vector<std::string> offered_;  // the paths that could be reached in the last step
    int sameOffers_ = 0;
    int steps_ = 0;
    std::deque<std::string> notes_;
};
