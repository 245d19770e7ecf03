#include "engine/storage/AssetPackage.h"

#include <fstream>

#include "engine/core/Application.h"
#include "engine/core/Fields.h"

namespace engine {
namespace {
struct Packages {
    std::map<std::string, std::vector<std::string>> beginnings;  // of the locations in each
    std::map<std::string, AssetPackage, std::less<>> all;

    Packages() {
        if (const auto text = Assets::ReadFile("packages.json"))
            ReadRecord(beginnings, Data::Parse(*text), "packages.json");
        beginnings[AssetPackage::defaultName];
        for (const auto& [name, list] : beginnings) all.try_emplace(name, name);
    }
};

Packages& ThePackages() {
    static PerRun<std::optional<Packages>> packages;
    return *packages ? **packages : (*packages).emplace();
}

bool IsWhole(const std::filesystem::path& bundle, size_t size, PackageVerifyLevel level) {
    std::error_code failed;
    const size_t found = std::filesystem::file_size(bundle, failed);
    if (failed || (level >= PackageVerifyLevel::Size && found != size)) return false;
    if (level < PackageVerifyLevel::Prefix) return true;
    std::string front(FileOffsetEncryption::offset, 'x');
    std::ifstream(bundle, std::ios::binary).read(front.data(), std::streamsize(front.size()));
    return front == FileOffsetEncryption::Encrypt("");
}
}  // namespace

std::optional<std::string> FileOffsetDecryption::Load(const std::filesystem::path& bundle, size_t atMost) {
    std::error_code failed;
    const size_t size = std::filesystem::file_size(bundle, failed);
    if (failed || size < GetFileOffset()) return {};
    std::string content(std::min(size - GetFileOffset(), atMost), '\0');
    std::ifstream file(bundle, std::ios::binary);
    file.seekg(std::streamoff(GetFileOffset()));
    return file.read(content.data(), std::streamsize(content.size())) ? std::optional(std::move(content))
                                                                      : std::nullopt;
}

AssetPackage* AssetPackage::Find(std::string_view name) {
    const auto found = ThePackages().all.find(name);
    return found == ThePackages().all.end() ? nullptr : &found->second;
}

AssetPackage& AssetPackage::Of(std::string_view location) {
    for (const auto& [name, list] : ThePackages().beginnings)
        for (const std::string& beginning : list)
            if (location.starts_with(beginning)) return *Find(name);
    return *Find(defaultName);
}

std::string AssetPackage::FindBundle(std::string_view path) {
    return Assets::FindFile(fmt::format("bundles/{}/{}.bundle", Of(path).name, path));
}

bool AssetPackage::Initialize(PackageVerifyLevel level, IPackageLog* log) {
    isInitialized_ = true;
    const auto lacks = [&](const std::string& what) {
        const std::string line = fmt::format("The game's data lacks {}.", what);
        log ? log->Error(line) : Log::Write(LogLevel::Error, line);
        isInitialized_ = false;
    };
    const Data sizes = Data::Parse(Assets::ReadFile("bundles/" + name + "/manifest.json").value_or(""));
    if (!sizes.IsMap()) lacks("the package " + name);
    for (const auto& [bundle, size] : sizes.AsMap())
        if (!IsWhole(Assets::FindFile("bundles/" + name + "/" + bundle), size_t(size.AsInt()), level))
            lacks(fmt::format("{} of the package {}, or a part of it", bundle, name));
    return isInitialized_;
}

bool AssetPackage::Holds(std::string_view location) const { return &Of(location) == this; }

std::shared_ptr<void> AssetPackage::Hold(const std::string& location) {
    std::shared_ptr<void> hold = held_[location].lock();
    if (!hold) held_[location] = hold = std::make_shared<char>();
    return hold;
}

void AssetPackage::Unload(const std::function<bool(const std::string&)>& which, bool forced) {
    // One that goes may have been the last user of others.
    const auto goes = [&](const auto& entry) {
        const auto hold = held_.find(entry.first);
        const bool isHeld = hold != held_.end() && !hold->second.expired();
        return which(entry.first) && (forced || !isHeld) && entry.second(forced);
    };
    while (std::erase_if(loaded_, goes) > 0) continue;
}

void AssetPackage::TryUnloadUnusedAsset(std::string_view location) {
    Unload([&](const std::string& other) { return other == location; }, false);
}

void AssetPackage::UnloadUnusedAssets() {
    Unload([](const std::string&) { return true; }, false);
}

void AssetPackage::ForceUnloadAllAssets() {
    Unload([](const std::string&) { return true; }, true);
}

}  // namespace engine
