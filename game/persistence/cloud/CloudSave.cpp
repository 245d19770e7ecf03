#include "game/persistence/cloud/CloudSave.h"

#include <sstream>
#include <thread>

#include "engine/Engine.h"
#include "engine/services/Cloud.h"
#include "engine/services/Services.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "engine/storage/Storage.h"
#include "game/persistence/records/ProtoModels.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

namespace {

constexpr size_t kSizeLimit = 1 << 20;
constexpr float kRetrySeconds = 30, kMergeSeconds = 5;

// Beside the records lies a line about them: "revision time digest".
const std::string kRevisionFile = "revision.txt";
// What this device knows: "folder revision" of the copy it was last in step with, and when it has changed since.
constexpr std::string_view kInStepWith = "CloudRevision", kChangedAt = "CloudChangedAt";

Preferences& Known() { return Application::Current().storage->preferences; }
Cloud& TheCloud() { return *Application::Current().services->cloud; }

auto& Holders() {
    static std::map<std::string, ICloudSave* (*)()> holders;
    return holders;
}

std::map<std::string, std::string> RecordsHere() {
    std::map<std::string, std::string> records;
    for (const auto& [name, holder] : Holders()) {
        if (auto bytes = holder()->GetModelToSave()) records[name] = std::move(*bytes);
    }
    return records;
}

std::string DigestOf(const std::map<std::string, std::string>& records) {
    std::string all;
    for (const auto& [name, bytes] : records) all += fmt::format("{} {}\n", name, bytes.size()) + bytes;
    return ToHex(Sha256(all));
}

}  // namespace

CloudRecord::CloudRecord(const char* name, ICloudSave* (*holder)()) { Holders()[name] = holder; }

bool IsCloudNewer(const SaveAge& cloud, const SaveAge& here) {
    const bool known = here.revision != 0;
    if (known && cloud.revision == here.revision) return false;  // nothing new there
    if (known && here.changedAt == 0) return true;               // nothing new here
    if (cloud.passedStages != here.passedStages) return cloud.passedStages > here.passedStages;
    return !known || cloud.changedAt > here.changedAt;
}

CloudSave* CloudSave::instance() { return Single<CloudSave>(); }

void CloudSave::Begin(std::string folder) {
    folder_ = std::move(folder);
    std::istringstream known(Known().GetString(kInStepWith));
    std::string knownFolder;
    revision_ = 0;
    if (known >> knownFolder && knownFolder == folder_) known >> revision_;
    storedDigest_.clear();
    wanted_ = urgent_ = storing_ = false;
    state_ = State::Comparing;
    work_ = Serve();
}

void CloudSave::End() {
    work_ = Routine();
    state_ = State::SignedOut;
}

void CloudSave::ProgressMade() {
    Known().SetString(kChangedAt, std::to_string(Clock::UtcNow()));
    wanted_ = true;
}

SaveAge CloudSave::AgeHere() const {
    const std::string changedAt = Known().GetString(kChangedAt, "0");
    return {revision_, std::atoll(changedAt.c_str()), Match3StagesDB::instance()->passedStages()};
}

/// Notes which copy this device's records are in step with, but for what changed after that time.
void CloudSave::InStepWith(int64_t revision, int64_t changedAt) {
    revision_ = revision;
    Known().SetString(kInStepWith, fmt::format("{} {}", folder_, revision));
    if (AgeHere().changedAt <= changedAt) Known().Remove(kChangedAt);
}

void CloudSave::Update() {
    if (state_ != State::SignedOut) work_.Step();
}

void CloudSave::Finish(float seconds) {
    SaveAllUserdata();
    constexpr float step = 0.02f;
    for (; state_ == State::Ready && (wanted_ || storing_) && seconds > 0; seconds -= step) {
        Update();
        TheCloud().Update(step);  // it alone: a game that is ending cannot take a purchase or a reward any more
        if (!Application::Current().settings.headless) std::this_thread::sleep_for(std::chrono::duration<float>(step));
    }
}

/// Runs from the sign-in until the player signs out.
Routine CloudSave::Serve() {
    std::optional<Copy> copy;
    for (;;) {
        co_await Fetch(copy);
        if (copy) break;
        Log::Warning("The account's progress cannot be reached.");
        state_ = State::Unreachable;
        co_await RealSeconds(kRetrySeconds);
    }
    if (!copy->records.empty() && IsCloudNewer(copy->age, AgeHere())) {
        Apply(*copy);
    } else {
        revision_ = copy->age.revision;
        wanted_ = true;
    }
    copy.reset();
    for (state_ = State::Ready; state_ == State::Ready;) {
        co_await Until([this] { return wanted_ && (urgent_ || Time::RealNow() >= earliest_); });
        wanted_ = urgent_ = false;
        storing_ = true;
        co_await Store();
        storing_ = false;
        earliest_ = Time::RealNow() + kMergeSeconds;
    }
}

/// Leaves the copy empty when the cloud does not answer. An account that never stored anything has one without records.
Routine CloudSave::Fetch(std::optional<Copy>& copy) {
    const auto answers = std::make_shared<std::map<std::string, CloudObject>>();
    const auto ask = [&](const std::string& name) {
        TheCloud().Get(folder_ + "/" + name, kSizeLimit,
                       [answers, name](CloudObject object) { answers->emplace(name, std::move(object)); });
    };
    ask(kRevisionFile);
    for (const auto& [name, holder] : Holders()) ask(name);
    co_await Until([&] { return answers->size() == Holders().size() + 1; });

    Copy found;
    for (auto& [name, object] : *answers) {
        if (object.status == CloudObject::Failed) co_return;
        if (object.status == CloudObject::TooLarge) Log::Warning("The account's copy of {} is too large.", name);
        if (object.status == CloudObject::Found && name != kRevisionFile) found.records[name] = object.content;
    }
    std::string digest;
    std::istringstream((*answers)[kRevisionFile].content) >> found.age.revision >> found.age.changedAt >> digest;
    if (digest != DigestOf(found.records)) found.age = {};  // an earlier build stores the records alone
    if (const auto stages = Decode<ProtoModels::Match3Stages>((*answers)["st.bytes"].content)) {
        found.age.passedStages = stages->passedStages;
    }
    copy = std::move(found);
}

void CloudSave::Apply(const Copy& copy) {
    for (const auto& [name, bytes] : copy.records) {
        if (!Holders().at(name)()->LoadModelFromCloud(bytes))
            Log::Warning("The account's copy of {} cannot be read.", name);
    }
    InStepWith(copy.age.revision, Clock::UtcNow());
    storedDigest_ = DigestOf(RecordsHere());
    OnLoadReturnMainThread();
}

Routine CloudSave::Store() {
    const SaveAge here = AgeHere();
    const auto records = RecordsHere();
    const std::string digest = DigestOf(records);
    if (digest == storedDigest_) co_return;

    // Another device may have stored something meanwhile. Its progress is not overwritten; the next start takes it
    // over.
    const auto line = std::make_shared<std::optional<CloudObject>>();
    TheCloud().Get(folder_ + "/" + kRevisionFile, kSizeLimit,
                   [line](CloudObject object) { *line = std::move(object); });
    co_await Until([&] { return line->has_value(); });
    if ((*line)->status == CloudObject::Failed) co_return;
    int64_t revision = 0;
    std::istringstream((*line)->content) >> revision;
    if (revision != revision_) {
        std::optional<Copy> there;
        co_await Fetch(there);
        if (there && IsCloudNewer(there->age, here)) state_ = State::Behind;
        if (!there || state_ == State::Behind) co_return;
    }

    const auto results = std::make_shared<std::vector<bool>>();
    const auto put = [&](const std::string& name, std::string content) {
        TheCloud().Put(folder_ + "/" + name, std::move(content), [results](bool safe) { results->push_back(safe); });
    };
    for (const auto& [name, bytes] : records) put(name, bytes);
    co_await Until([&] { return results->size() == records.size(); });
    revision = std::max(revision, revision_) + 1;
    put(kRevisionFile, fmt::format("{} {} {}", revision, Clock::UtcNow(), digest));
    co_await Until([&] { return results->size() == records.size() + 1; });
    if (std::find(results->begin(), results->end(), false) != results->end()) co_return;
    storedDigest_ = digest;
    InStepWith(revision, here.changedAt);
}
