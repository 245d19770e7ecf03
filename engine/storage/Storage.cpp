/*
 * Holds writes back by name and runs them at a flush; one that returns false waits under its name
 * again.
 */
#include "engine/storage/Storage.h"

#include "engine/core/Log.h"

namespace engine {

void Storage::WriteLater(std::string_view name, std::function<bool()> write) {
    waiting_.insert_or_assign(std::string(name), std::move(write));
}

void Storage::Settle(std::string_view name) {
    const auto found = waiting_.find(name);
    if (found == waiting_.end()) return;
    // Taken out before it runs, so that the write may itself call WriteLater; try_emplace then
    // keeps that newer request over the failed one.
    const auto entry = waiting_.extract(found);
    if (!entry.mapped()()) waiting_.try_emplace(entry.key(), entry.mapped());
}

bool Storage::Flush() {
    const bool arePreferencesSafe = preferences.Save();  // first: they hold all records of a frame, and are read first
    auto writes = std::exchange(waiting_, {});
    for (auto& [name, write] : writes) {
        if (!write()) waiting_.try_emplace(name, std::move(write));
    }
    const bool safe = arePreferencesSafe && waiting_.empty();
    // Logged only when the state turns, not at every failing flush.
    if (!safe && !failing_) Log::Error("Progress cannot be written to {}; it is tried again.", files.Folder().string());
    if (safe && failing_) Log::Info("Progress is written again.");
    failing_ = !safe;
    return safe;
}

}  // namespace engine
