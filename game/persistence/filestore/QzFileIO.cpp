/*
 * Stores each record twice, in the preferences and as a file, and reads it back from whichever
 * copy is still good. A write sets the preference at once and queues the file under the same name,
 * so a later read finds the new content before the file is written. Bytes go into the preferences
 * as Base64 and text goes in as it is, so a record written with Write must be read with Read, and
 * one written with WriteText with ReadText.
 */
#include "game/persistence/filestore/QzFileIO.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/storage/Encoding.h"
#include "engine/storage/Storage.h"
#include "game/persistence/cloud/LocalRecords.h"

using namespace engine;

namespace {
Storage& Device() { return *Application::Current().storage; }
}  // namespace

QzFileIO* QzFileIO::instance() {
    static QzFileIOVantro store;  // it has no state, and serves also while the game ends
    return &store;
}

std::unique_ptr<std::istream> QzFileIO::FileReadStream(std::string_view path) {
    auto bytes = Read(path);
    return bytes ? std::make_unique<std::istringstream>(std::move(*bytes)) : nullptr;
}

std::string QzFileIOVantro::GetInternalPath() { return Device().files.Folder(); }
std::string QzFileIOVantro::FullPath(std::string_view filename) { return Device().files.PathOf(filename); }

void QzFileIOVantro::Write(std::string_view path, std::string_view bytes) {
    Device().preferences.SetString(path, ToBase64(bytes));
    WriteFile(path, bytes);
}

void QzFileIOVantro::WriteText(std::string_view path, std::string_view text) {
    Device().preferences.SetString(path, text);
    WriteFile(path, text);
}

void QzFileIOVantro::WriteFile(std::string_view path, std::string_view content) {
    // The queued function may run after the caller's views have ended, so it owns copies of the
    // name and the content.
    const std::string name(path);
    Device().WriteLater(path, [name, content = std::string(content)] { return Device().files.Write(name, content); });
}

std::optional<std::string> QzFileIOVantro::Read(std::string_view path, const Accepts& accepts) {
    // Without accepts, whatever bytes are present are good, even an empty string.
    const auto isGood = [&](const std::optional<std::string>& bytes) { return bytes && (!accepts || accepts(*bytes)); };
    const std::string damaged = fmt::format("{}.unreadable", path);
    Storage& device = Device();
    // Asked before the refused copies are removed; afterwards a lost record would look like one
    // that never existed, and NoteLost would not be called.
    const bool wasThere = FileExists(path);
    if (device.preferences.Has(path)) {
        const std::string text = device.preferences.GetString(path);
        if (auto copy = FromBase64(text); isGood(copy)) return copy;
        Log::Warning("PROBLEM WITH LOADING {} its copy in the preferences is damaged", path);
        device.files.Write(damaged, text);
        device.preferences.Remove(path);
    }
    device.Settle(path);
    auto file = device.files.Read(path);
    if (isGood(file)) return file;
    if (file) {
        Log::Warning("PROBLEM WITH LOADING {} the file is damaged", path);
        device.files.Write(damaged, *file);
        device.files.Remove(path);
    }
    if (wasThere) LocalRecords::NoteLost(path);
    return {};
}

std::optional<std::string> QzFileIOVantro::ReadText(std::string_view path) {
    Storage& device = Device();
    if (device.preferences.Has(path)) return device.preferences.GetString(path);
    device.Settle(path);
    return device.files.Read(path);
}

bool QzFileIOVantro::FileExists(std::string_view path) const {
    return Device().preferences.Has(path) || Device().files.Exists(path);
}
