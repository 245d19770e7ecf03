#include "game/persistence/cloud/LocalRecords.h"

#include "engine/core/Application.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "engine/storage/Storage.h"
#include "game/persistence/records/ProtoModels.h"

using namespace engine;

namespace {
constexpr std::string_view kInStepWith = "CloudRevision", kChangedAt = "CloudChangedAt", kLost = "CloudLost";

Storage& Device() { return *Application::Current().storage; }

auto& Holders() {
    static std::map<std::string, CloudRecord::Holder> holders;
    return holders;
}

std::string AsidePath(const std::string& folder, const std::string& name) {
    return fmt::format("replaced/{}/{}", folder.empty() ? "device" : folder, name);
}
}  // namespace

CloudRecord::CloudRecord(const char* name, Holder holder)
    : name_(name), before_(std::exchange(Holders()[name], holder)) {}

CloudRecord::~CloudRecord() {
    Holders()[name_] = before_;
    if (!before_) Holders().erase(name_);
}

const std::map<std::string, CloudRecord::Holder>& CloudRecord::All() { return Holders(); }

namespace LocalRecords {

CloudSave::Records All() {
    CloudSave::Records records;
    for (const auto& [name, holder] : Holders())
        if (auto bytes = holder()->GetModelToSave()) records[name] = std::move(*bytes);
    return records;
}

std::string DigestOf(const CloudSave::Records& records) {
    std::string all;
    for (const auto& [name, bytes] : records) all += fmt::format("{} {}\n", name, bytes.size()) + bytes;
    return ToHex(Sha256(all));
}

int PassedStagesIn(const CloudSave::Records& records) {
    const auto bytes = records.find(CloudSave::matchPath);
    const auto stages = bytes == records.end() ? std::nullopt : Decode<ProtoModels::Match3Stages>(bytes->second);
    return stages ? std::max(stages->passedStages, 0) : 0;
}

Origin Origin::Load() {
    Origin origin;
    std::istringstream(Device().preferences.GetString(kInStepWith)) >> origin.folder >> origin.revision >>
        origin.progressAt >> origin.line;
    return origin;
}

void Origin::Save() const {
    Device().preferences.SetString(kInStepWith, fmt::format("{} {} {} {}", folder, revision, progressAt, line));
}

bool Origin::IsToldBy(const std::string& text) const {
    return line.empty() ? CloudCopies::Line::From(text).revision == revision : line == MarkOf(text);
}

std::string MarkOf(const std::string& line) { return ToHex(Sha256(line)).substr(0, 16); }

int64_t ChangedAt() { return std::atoll(Device().preferences.GetString(kChangedAt).c_str()); }

void SetChangedAt(int64_t time) {
    time ? Device().preferences.SetString(kChangedAt, std::to_string(time)) : Device().preferences.Remove(kChangedAt);
}

void NoteLost(std::string_view file) {
    if (Origin::Load().folder.empty()) return;  // nobody has it
    const std::map<std::string_view, std::string_view> otherNames{{"playerInventory.bytes", CloudSave::ownedPath},
                                                                  {"r.bytes", CloudSave::roomPath},
                                                                  {"GameData.dat", CloudSave::userPath}};
    const auto found = otherNames.find(file);
    const std::string_view name = found == otherNames.end() ? file : found->second;
    Device().preferences.SetString(kLost, fmt::format("{} {}", Device().preferences.GetString(kLost), name));
}

std::set<std::string> Lost() {
    std::istringstream names(Device().preferences.GetString(kLost));
    std::set<std::string> lost{std::istream_iterator<std::string>(names), {}};
    std::erase_if(lost, [](const std::string& name) { return !Holders().contains(name); });
    return lost;
}

void ForgetLost() { Device().preferences.Remove(kLost); }

bool SetAside(const std::string& folder, const CloudSave::Records& records) {
    bool areSafe = true;
    for (const auto& [name, holder] : Holders()) {
        const auto bytes = records.find(name);
        if (bytes == records.end()) {
            Device().files.Remove(AsidePath(folder, name));
        } else if (!Device().files.Write(AsidePath(folder, name), bytes->second)) {
            Log::Warning("{} cannot be set aside.", name);
            areSafe = false;
        }
    }
    return areSafe;
}

bool ChangeTo(const std::string& folder) {
    const auto note = [](std::string_view setting, const std::string& account) {
        return AsidePath(account, std::string(setting));
    };
    Preferences& here = Device().preferences;
    const std::string left = Origin::Load().folder;
    bool areSafe = SetAside(left, All());
    for (const std::string_view setting : {kInStepWith, kChangedAt, kLost})
        areSafe &= Device().files.Write(note(setting, left), here.GetString(setting));
    if (!areSafe) return false;

    bool isKnown = false;
    std::vector<std::string> damaged;
    for (const auto& [name, holder] : Holders()) {
        const auto bytes = Device().files.Read(AsidePath(folder, name));
        const bool isLoaded = bytes && holder()->LoadModelFromCloud(*bytes);
        if (!isLoaded) holder()->StartAnew();
        if (!isLoaded && bytes) damaged.push_back(name);
        isKnown |= isLoaded;
    }
    for (const std::string_view setting : {kInStepWith, kChangedAt, kLost})
        here.SetString(setting, Device().files.Read(note(setting, folder)).value_or(""));
    if (Origin::Load().folder != folder) {
        Origin{folder}.Save();  // an earlier build left them, or nobody
        SetChangedAt(isKnown ? Clock::UtcNow() : 0);
    }
    for (const std::string& name : damaged) NoteLost(name);
    return true;
}

bool HasThoseOf(const std::string& folder) {
    return Origin::Load().folder == folder || std::ranges::any_of(Holders(), [&](const auto& holder) {
               return Device().files.Exists(AsidePath(folder, holder.first));
           });
}

}  // namespace LocalRecords
