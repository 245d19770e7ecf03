/*
 * Keeps the delayed actions of a service and runs those that are due, each guarded against
 * exceptions.
 */
#include "engine/services/Service.h"

#include "engine/core/Log.h"

namespace engine {

void Service::After(float seconds, std::function<void()> action) { later_.push_back({seconds, std::move(action)}); }

void Service::Update(float seconds) {
    for (Timed& timed : later_) timed.secondsLeft -= seconds;
    const auto waits = [](const Timed& timed) { return timed.secondsLeft > 0; };
    const auto due = std::stable_partition(later_.begin(), later_.end(), waits);
    // Due actions leave the list before they run, because they may call `After` and so change
    // `later_`. What they add waits for the next update.
    std::vector<Timed> now(std::make_move_iterator(due), std::make_move_iterator(later_.end()));
    later_.erase(due, later_.end());
    // After a long frame an answer still comes before the time limit that was set for it.
    std::stable_sort(now.begin(), now.end(),
                     [](const Timed& a, const Timed& b) { return a.secondsLeft < b.secondsLeft; });
    // After a 1 s frame an answer due at 0.2 stands at -0.8 and runs before a limit of 0.5 at
    // -0.5.
    for (const Timed& timed : now) Guarded(timed.action);
}

void Service::Guarded(const std::function<void()>& answer) {
    try {
        answer();
    } catch (const std::exception& error) {
        Log::Error("What a service's answer led to failed: {}", error.what());
    }
}

}  // namespace engine
