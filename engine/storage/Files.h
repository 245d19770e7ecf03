#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A folder whose files survive whatever happens while they are written.
///
/// A file is always replaced whole, and it is kept twice: as it is, and in a sealed copy beside it that also holds its
/// digest. The seal tells a good file from a damaged one, so damage is repaired from the copy and never passed on.
class Files {
public:
    explicit Files(std::filesystem::path folder);

    /// Waits until the device itself has each file. Without it, files survive the end of the program but not a power
    /// cut.
    bool withstandsPowerCuts = true;

    /// True when the new content is safe. Otherwise the file keeps its last content.
    bool Write(std::string_view name, std::string_view content);
    /// Nothing for a file that is not there. One that cannot be read is set aside, so that no later write replaces it.
    std::optional<std::string> Read(std::string_view name);
    bool Exists(std::string_view name) const;
    void Remove(std::string_view name);

    /// Where the file of this name lies. Names may have folders in them but never lead out of this one.
    std::filesystem::path PathOf(std::string_view name) const;
    const std::filesystem::path& Folder() const { return folder_; }

private:
    std::filesystem::path folder_;
};

}  // namespace engine
