#include "game/shared/timing/TimeSpan.h"

#include <map>
#include <sstream>

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/storage/Storage.h"

using engine::Clock;

namespace {

/// Moments that lay in the future, and when that was first seen.
class Sightings {
public:
    Sightings() {
        std::istringstream text(Stored().GetString(key));
        for (int64_t moment = 0, seen = 0; text >> moment >> seen;)
            if (seen < moment) seen_[moment] = seen;
    }

    /// The clock has reached these, so they stand for themselves again.
    void ForgetUntil(int64_t now) {
        if (std::erase_if(seen_, [now](const auto& sighting) { return sighting.first <= now; })) Write();
    }

    int64_t Of(int64_t moment, int64_t now) {
        const auto [sighting, isNew] = seen_.try_emplace(moment, now);
        if (isNew) Write();
        return sighting->second;
    }

private:
    static constexpr const char* key = "MomentsSeenAhead";
    static engine::Preferences& Stored() { return engine::Application::Current().storage->preferences; }

    void Write() const {
        std::string text;
        for (const auto& [moment, seen] : seen_) text += std::to_string(moment) + ' ' + std::to_string(seen) + ' ';
        if (text.empty())
            Stored().Remove(key);
        else
            Stored().SetString(key, text);
    }

    std::map<int64_t, int64_t> seen_;
};

}  // namespace

/// A clock that is set back again and again leaves a chain: what was seen first may itself lie in the future by now.
int64_t TimeSpan::Counted(int64_t moment) {
    const int64_t now = Clock::Now();
    Sightings sightings;
    sightings.ForgetUntil(now);
    while (moment > now) moment = sightings.Of(moment, now);
    return moment;
}

int64_t TimeSpan::CountedDay(int64_t moment) {
    const auto midnight = [](int64_t time) { return time / Clock::day * Clock::day; };
    return midnight(Counted(midnight(moment)));
}

bool TimeSpan::IsNewDay(int64_t moment) { return CountedDay(moment) < Clock::Today(); }

int64_t TimeSpan::Elapsed() const { return Clock::Now() - Begin(); }
int64_t TimeSpan::Left() const { return std::max<int64_t>(0, length - Elapsed()); }
