#pragma once
#include <deque>
#include <map>
#include <set>

#include "tests/Reach.h"

/// Plays as somebody who wants to get on: levels, then the car, and a look into every event at each sitting. It reads
/// the names of buttons as a person reads their words; what does not help is liked less each time.
class SteadyPlayer {
public:
    /// Presses one thing, or watches the automatic player for a moment.
    void Step();
    /// Comes back after some hours, curious again.
    void TakeABreak();

    int StepsWithoutProgress() const { return idleSteps_; }
    const std::set<std::string>& EntriesVisited() const { return entriesVisited_; }
    std::string LastSteps() const;

private:
    bool WatchLevel(const std::vector<Reach::Target>& targets);
    void NoteProgress();
    float Liking(const Reach::Target& target);
    void Press(const Reach::Target& target);

    engine::Random random_{7};
    std::map<std::string, int> tries_;  // by path, since the last progress
    std::set<std::string> entriesToday_, entriesVisited_;
    int level_ = 0, lostLevel_ = 0, idleSteps_ = 0;
    int64_t stars_ = 0;
    std::deque<std::string> notes_;
};
