/*
 * Turns names into data files and shared assets. A lookup walks the data folders in order and
 * takes the first hit, so a folder further forward overrides those behind it. Cached keeps one
 * entry per pair of type and name and calls the loader on a miss; for an asset of a package other
 * than the default one, it leaves that package a callback that can drop the entry again. The
 * folder list belongs to one run, while the map of loaded assets carries over to the next unless
 * it is cleared.
 */
#include "engine/core/Assets.h"

#include <filesystem>
#include <fstream>
#include <map>

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/storage/AssetPackage.h"

namespace engine {

namespace {
namespace fs = std::filesystem;

struct DataFolders {
    // Stands before `list`, whose initializer reads it. A program in /opt/game/bin looks in
    // /opt/game/bin/data first, then in /opt/game/data.
    fs::path program = fs::read_symlink("/proc/self/exe").parent_path();
    std::vector<std::string> list{program / "data", program.parent_path() / "data"};
};
/// Those that were added end with their run.
std::vector<std::string>& Folders() {
    static PerRun<DataFolders> folders;
    return folders->list;
}
auto& Loaded() {
    static std::map<std::pair<std::type_index, std::string>, Ref<Asset>, std::less<>> loaded;
    return loaded;
}
}  // namespace

std::string Assets::FindFile(std::string_view path) {
    std::error_code error;
    for (const std::string& folder : Folders()) {
        const fs::path file = fs::path(folder) / path;
        if (fs::is_regular_file(file, error)) return file;
    }
    return {};
}

std::optional<std::string> Assets::ReadFile(std::string_view path) {
    if (path.ends_with(".glb"))
        if (auto packed = FileOffsetDecryption::Load(AssetPackage::FindBundle(path))) return packed;
    std::ifstream file(FindFile(path), std::ios::binary);
    if (!file) return {};
    return std::string(std::istreambuf_iterator<char>(file), {});
}

std::vector<std::string> Assets::ListFiles(std::string_view folder, std::string_view ending) {
    std::vector<std::string> found;
    std::error_code error;
    for (const std::string& root : Folders())
        for (fs::recursive_directory_iterator it(fs::path(root) / folder, error), end; it != end; it.increment(error))
            if (it->path().extension() == ending) found.push_back(it->path().lexically_relative(root));
    // A file that several folders hold gives the same relative path each time; sorting puts these
    // side by side, as `unique` needs.
    std::sort(found.begin(), found.end());
    found.erase(std::unique(found.begin(), found.end()), found.end());
    return found;
}

void Assets::AddFolder(std::string folder) { Folders().insert(Folders().begin(), std::move(folder)); }
void Assets::Clear() { Loaded().clear(); }

Ref<Asset> Assets::Cached(std::type_index type, std::string_view name, Ref<Asset> (*load)(std::string_view)) {
    const auto key = std::make_pair(type, std::string(name));
    if (auto found = Loaded().find(key); found != Loaded().end()) return found->second;
    Ref<Asset> asset = load(name);
    if (asset)
        asset->assetName = name;
    else
        Log::Error("There is no asset \"{}\".", name);
    AssetPackage& package = AssetPackage::Of(name);
    if (asset && package.name != AssetPackage::defaultName)
        package.Loaded(key.second, [key](bool forced) {
            const auto found = Loaded().find(key);
            if (found == Loaded().end() || !found->second) return true;
            // Erasing drops the cache's own reference, so the watch then tells whether anybody
            // else holds the asset. If so, the entry is put back, unless the unloading is forced.
            const Watch life(*found->second);
            Loaded().erase(found);
            if (forced || life.IsOver()) return true;
            Loaded()[key] = life.Keep().As<Asset>();  // somebody still has it
            return false;
        });
    // A null result is stored too, so a missing asset is looked for and logged once until Clear.
    return Loaded()[key] = asset;
}

bool Assets::ReadSettings(std::string_view name, const FieldList& fields, void* to) {
    const auto text = ReadFile("config/" + std::string(name) + ".json");
    // False means that there is no file. Text that does not parse is reported, and the fields are
    // then read from a null value.
    if (!text) return false;
    std::string error;
    const Data data = Data::Parse(*text, &error);
    Reading reading{.where = "config/" + std::string(name) + ".json", .strict = true};
    if (!error.empty()) reading.Report(error);
    fields.Read(to, data, reading);
    return true;
}

}  // namespace engine
