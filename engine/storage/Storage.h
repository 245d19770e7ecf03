#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

namespace engine {

/// What the game keeps on this device: files and preferences in one folder. The application flushes it once a frame,
/// when it is paused and when it quits, so that a thousand changes in a frame cost one write.
class Storage {
public:
    explicit Storage(std::filesystem::path folder) : files(std::move(folder)), preferences(files) {}

    Files files;
    Preferences preferences;

    /// Runs `write` at the next flush, once for each name however often it was asked for, and again at the flushes
    /// after that until it returns true.
    void WriteLater(std::string_view name, std::function<bool()> write);
    /// Runs what waits under this name now, for whoever is about to read it back.
    void Settle(std::string_view name);

    /// Writes everything that waits. True when all of it is safe on the device.
    bool Flush();

private:
    std::map<std::string, std::function<bool()>, std::less<>> waiting_;
    bool failing_ = false;
};

}  // namespace engine
