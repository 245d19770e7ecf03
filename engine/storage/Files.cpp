#include "engine/storage/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/storage/Digest.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

/// A file that is there but cannot be read is set aside, or the next write would replace it.
std::optional<std::string> ReadWhole(const fs::path& path) {
    std::error_code ignored;
    if (!fs::is_regular_file(path, ignored)) return {};  // a pipe, say, might never end
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    std::string content(static_cast<size_t>(std::max<std::streamoff>(file.tellg(), 0)), '\0');
    file.seekg(0);
    if (file.read(content.data(), static_cast<std::streamsize>(content.size()))) return content;
    Log::Warning("{} cannot be read and is set aside.", path.string());
    rename(path.c_str(), (path.string() + ".damaged").c_str());
    return {};
}

bool WriteAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        content.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

/// Writes aside and renames, so that the path shows either the old content or the new one.
bool Replace(const fs::path& path, std::string_view seal, std::string_view content, bool sync = false) {
    const fs::path aside = path.string() + ".new";
    const int file = open(aside.c_str(), O_CREAT | O_WRONLY | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    const bool written = WriteAll(file, seal) && WriteAll(file, content) && (!sync || fsync(file) == 0);
    if (close(file) == 0 && written && rename(aside.c_str(), path.c_str()) == 0) return true;
    unlink(aside.c_str());
    return false;
}

void SyncFolder(const fs::path& folder) {
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return;
    fsync(handle);
    close(handle);
}

fs::path SealedCopy(const fs::path& path) { return path.string() + ".sealed"; }

std::optional<std::string> ReadSealed(const fs::path& path) {
    std::optional<std::string> sealed = ReadWhole(SealedCopy(path));
    const size_t sealSize = Sha256({}).size();
    if (!sealed || sealed->size() < sealSize) return {};
    if (Sha256(std::string_view(*sealed).substr(sealSize)) != std::string_view(*sealed).substr(0, sealSize)) return {};
    return sealed->substr(sealSize);
}

}  // namespace

Files::Files(fs::path folder) : folder_(std::move(folder)) {}

fs::path Files::PathOf(std::string_view name) const {
    const fs::path relative(name);
    const bool leadsOut = relative.is_absolute() || std::find(relative.begin(), relative.end(), "..") != relative.end();
    if (relative.empty() || leadsOut) throw std::invalid_argument(fmt::format("Not a file name: \"{}\"", name));
    return folder_ / relative;
}

bool Files::Write(std::string_view name, std::string_view content) {
    const fs::path path = PathOf(name);
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    if (!Replace(SealedCopy(path), Sha256(content), content, withstandsPowerCuts)) return false;
    Replace(path, {}, content);  // the sealed copy is safe already, and the next read mends a missing one
    if (withstandsPowerCuts) SyncFolder(path.parent_path());
    return true;
}

std::optional<std::string> Files::Read(std::string_view name) {
    const fs::path path = PathOf(name);
    std::optional<std::string> content = ReadWhole(path);
    std::optional<std::string> sealed = ReadSealed(path);
    if (!sealed || sealed == content) return content;
    if (content) {
        Log::Warning("{} is not what was written last; its sealed copy takes its place.", path.string());
        rename(path.c_str(), (path.string() + ".damaged").c_str());
    }
    Replace(path, {}, *sealed);
    return sealed;
}

bool Files::Exists(std::string_view name) const {
    const fs::path path = PathOf(name);
    std::error_code ignored;
    return fs::is_regular_file(path, ignored) || fs::is_regular_file(SealedCopy(path), ignored);
}

void Files::Remove(std::string_view name) {
    const fs::path path = PathOf(name);
    std::error_code ignored;
    fs::remove(SealedCopy(path), ignored);
    fs::remove(path, ignored);
}

}  // namespace engine
