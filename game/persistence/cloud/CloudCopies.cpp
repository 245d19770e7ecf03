#include "game/persistence/cloud/CloudCopies.h"

#include "engine/core/Application.h"
#include "engine/services/Services.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "engine/storage/Storage.h"
#include "game/persistence/cloud/CloudSave.h"

using namespace engine;

namespace {
constexpr size_t kSizeLimit = 1 << 20;
constexpr std::string_view kRemembered = "CloudCopies";  // their folders, with spaces between them

Cloud& TheCloud() { return *Application::Current().services->cloud; }
Preferences& Stored() { return Application::Current().storage->preferences; }

std::set<std::string> Remembered() {
    std::istringstream folders(Stored().GetString(kRemembered));
    return {std::istream_iterator<std::string>(folders), {}};
}
void SetRemembered(const std::set<std::string>& folders) {
    Stored().SetString(kRemembered, fmt::format("{}", fmt::join(folders, " ")));
}
}  // namespace

namespace CloudCopies {

std::vector<std::string> FileNames() {
    std::vector<std::string> names{kSecondNotes};
    for (const auto& [name, holder] : CloudRecord::All()) names.push_back(name);
    return names;
}

Line Line::From(const std::string& text) {
    constexpr int64_t mostRevisions = 1'000'000'000;
    Line line;
    std::istringstream(text) >> line.revision >> line.progressAt >> line.digest >> line.copy >> line.sums >>
        line.before;
    const auto leadsOut = [](const std::string& folder) { return folder == ".." || folder.find('/') != folder.npos; };
    const bool isDamaged = line.revision < 0 || line.revision > mostRevisions || leadsOut(line.copy);
    if (isDamaged || leadsOut(line.before)) return {};
    return line;
}

std::string Line::Text() const {
    return fmt::format("{} {} {} {} {} {}", revision, progressAt, digest, copy, sums, before);
}

std::string Line::Folder(const std::string& account) const { return copy.empty() ? account : account + "/" + copy; }

bool Line::Vouches(const std::string& record, const std::string& bytes) const {
    return sums.empty() ? !bytes.empty() : sums.find(SumsOf({{record, bytes}})) != sums.npos;
}

std::string SumsOf(const std::map<std::string, std::string>& records) {
    std::string sums;
    for (const auto& [name, bytes] : records) sums += ToHex(Sha256(name + " " + bytes)).substr(0, 8);
    return sums;
}

Routine LoadUserdataHelper(std::string folder, std::vector<std::string> names,
                           std::map<std::string, CloudObject>& answers) {
    const auto come = std::make_shared<std::map<std::string, CloudObject>>();  // answers may outlive this routine
    for (const std::string& name : names)
        TheCloud().Get(folder + "/" + name, kSizeLimit,
                       [come, name](CloudObject object) { come->emplace(name, std::move(object)); });
    co_await Until([&] { return come->size() == names.size(); });
    answers = std::move(*come);
}

Routine SaveUserdataHelper(std::string folder, std::map<std::string, std::string> files, bool& areSafe) {
    const auto results = std::make_shared<std::vector<bool>>();
    for (const auto& [name, content] : files)
        TheCloud().Put(folder + "/" + name, content, [results](bool safe) { results->push_back(safe); });
    co_await Until([&] { return results->size() == files.size(); });
    areSafe = std::ranges::find(*results, false) == results->end();
}

void Remember(const std::string& folder) {
    std::set<std::string> folders = Remembered();
    folders.insert(folder);
    SetRemembered(folders);
}

Routine RemoveAllBut(std::string account, std::set<std::string> kept) {
    std::set<std::string> former = Remembered();
    std::erase_if(former, [&](const std::string& folder) {
        return kept.contains(folder) || !(folder + "/").starts_with(account + "/");
    });
    const std::vector<std::string> names = FileNames();
    const auto results = std::make_shared<std::vector<bool>>();
    for (const std::string& folder : former)
        for (const std::string& name : names)
            TheCloud().Remove(folder + "/" + name, [results](bool gone) { results->push_back(gone); });
    co_await Until([&] { return results->size() == former.size() * names.size(); });
    if (std::ranges::find(*results, false) != results->end()) co_return;  // the next upload tries again
    std::set<std::string> left = Remembered();
    for (const std::string& folder : former) left.erase(folder);
    SetRemembered(left);
}

}  // namespace CloudCopies
