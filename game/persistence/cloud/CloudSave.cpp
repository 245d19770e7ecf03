#include "game/persistence/cloud/CloudSave.h"

#include "engine/services/Cloud.h"
#include "engine/services/Services.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/cloud/CloudAccounts.h"
#include "game/persistence/cloud/LocalRecords.h"
#include "game/persistence/cloud/PaidGoods.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;
using LocalRecords::Origin;

namespace {
constexpr size_t kSizeLimit = 1 << 20;
constexpr float kRetrySeconds = 30, kMergeSeconds = 5;

// Beside the records lies a line about them: "revision time digest".
const std::string kRevisionFile = "revision.txt";

Cloud& TheCloud() { return *Application::Current().services->cloud; }

/// Asks for the files of those names in a folder, all at once, and waits for every answer.
Routine LoadUserdataHelper(std::string folder, std::vector<std::string> names,
                           std::map<std::string, CloudObject>& answers) {
    const auto come = std::make_shared<std::map<std::string, CloudObject>>();  // answers may outlive this routine
    for (const std::string& name : names)
        TheCloud().Get(folder + "/" + name, kSizeLimit,
                       [come, name](CloudObject object) { come->emplace(name, std::move(object)); });
    co_await Until([&] { return come->size() == names.size(); });
    answers = std::move(*come);
}

/// Puts files into a folder, all at once, and waits to hear whether all of them are safe.
Routine SaveUserdataHelper(std::string folder, CloudSave::Records files, bool& areSafe) {
    const auto results = std::make_shared<std::vector<bool>>();
    for (const auto& [name, content] : files)
        TheCloud().Put(folder + "/" + name, content, [results](bool safe) { results->push_back(safe); });
    co_await Until([&] { return results->size() == files.size(); });
    areSafe = std::ranges::find(*results, false) == results->end();
}

void NoteFailedDownload() {
    if (GameModule::SaveManager) GameModule::SaveManager->failedSyncCloudSave = true;
}

void TakePaidGoodsOf(const CloudSave::Records& records) {
    if (const auto ledger = records.find(PaidGoods::kRecord); ledger != records.end())
        PaidGoods::TakeOver(ledger->second);
}
}  // namespace

bool IsCloudNewer(const SaveAge& cloud, const SaveAge& here) {
    const bool known = here.revision != 0;
    if (known && cloud.revision == here.revision) return false;  // nothing new there
    if (cloud.passedStages != here.passedStages) return cloud.passedStages > here.passedStages;
    return !known || here.changedAt == 0 || cloud.changedAt > here.changedAt;
}

CloudSave* CloudSave::instance() { return Single<CloudSave>(); }

void CloudSave::OnInit() {
    CloudAccounts::ExpectSignIn();
    TheCloud().Prepare([](bool) {
        CloudSaveGoogle::OnInit();
        CloudSaveApple::OnInit();
    });
}

void CloudSave::DeleteUserLocalData() {
    for (const char* name : {matchPath, roomPath, playerPath, gamePath})
        if (CloudRecord::All().contains(name)) CloudRecord::All().at(name)()->StartAnew();
    EnergyManager::instance()->FillEnergy();

    SaveManager& settings = *GameModule::SaveManager.Get();
    const bool wasEarlierVersion = settings.GetBool("init", false);
    settings.RemoveAllSettings();
    settings.SetBool("CleanOldVersionData", true);
    if (wasEarlierVersion) settings.SetBool("NeedCompensation", true);
}

void CloudSave::LoadAllUserdata(std::string userSavePath) {
    End();
    folder_ = std::move(userSavePath);
    LocalRecords::All();  // wakes their holders: none can be made any more for the upload as the game ends
    state_ = State::Comparing;
    work_ = Serve();
}

void CloudSave::SaveAllUserdata(const std::string& userSavePath) {
    if (userSavePath == folder_) wanted_ = urgent_ = true;
}

void CloudSave::End() {
    work_ = Routine();
    state_ = State::SignedOut;
    folder_.clear();
    storedDigest_.clear();
    newer_.reset();
    wanted_ = urgent_ = storing_ = hasRestored_ = false;
}

void CloudSave::ProgressMade() {
    LocalRecords::SetChangedAt(std::max(Clock::UtcNow(), LocalRecords::ChangedAt() + 1));
    wanted_ = true;
}

SaveAge CloudSave::AgeHere() const {
    return {Origin::Load().revision, LocalRecords::ChangedAt(), Match3StagesDB::instance()->passedStages()};
}

void CloudSave::Update() {
    if (state_ != State::SignedOut) work_.Step();
}

void CloudSave::Finish(float seconds) {
    constexpr float step = 0.02f;
    for (; state_ == State::Ready && (wanted_ || storing_) && seconds > 0; seconds -= step) {
        urgent_ = true;
        Update();
        TheCloud().Update(step);  // it alone: the game takes no purchase or reward meanwhile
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
    co_await Meet(*std::exchange(copy, {}));
    for (wanted_ = true;;) {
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
    std::vector<std::string> names{kRevisionFile};
    for (const auto& [name, holder] : CloudRecord::All()) names.push_back(name);
    std::map<std::string, CloudObject> answers;
    co_await LoadUserdataHelper(folder_, names, answers);

    Copy found;
    for (auto& [name, object] : answers) {
        if (object.status == CloudObject::Failed || object.status == CloudObject::TooLarge) NoteFailedDownload();
        if (object.status == CloudObject::Failed) co_return;
        if (object.status == CloudObject::TooLarge) Log::Warning("The account's copy of {} is too large.", name);
        if (object.status == CloudObject::Found && name != kRevisionFile) found.records[name] = object.content;
    }
    int64_t changedAt = 0;
    std::string digest;
    std::istringstream(answers[kRevisionFile].content) >> found.number >> changedAt >> digest;
    // An earlier build stores the records alone.
    if (digest == LocalRecords::DigestOf(found.records)) found.age = {found.number, changedAt};
    found.age.passedStages = LocalRecords::PassedStagesIn(found.records);
    copy = std::move(found);
}

bool CloudSave::IsToReplace(const Copy& copy) const {
    const Origin origin = Origin::Load();
    if (!origin.folder.empty() && origin.folder != folder_) return true;  // those here are another account's
    if (copy.records.empty()) return false;
    // Another device that merely stands open stores copies too. They are not worth a curtain.
    const SaveAge here = AgeHere();
    const bool holdsNoNews = copy.age.revision != 0 && origin.revision != 0 &&
                             copy.age.changedAt == origin.progressAt && copy.age.passedStages == here.passedStages;
    return !(isHeld_ && holdsNoNews) && IsCloudNewer(copy.age, here);
}

/// Decides between the copy and the records here. Afterwards this device may store over that copy.
Routine CloudSave::Meet(Copy copy) {
    if (IsToReplace(copy)) {
        newer_ = copy;
        state_ = State::Behind;
        if (!isHeld_) TakeNewerCopy();
        // A player who goes from level to level may catch up meanwhile.
        co_await Until([&] { return !newer_ || !IsToReplace(copy); });
        if (!std::exchange(newer_, {})) co_return;
    }
    const Origin origin = Origin::Load();
    const bool hasNews = !copy.records.empty() && copy.number != origin.revision;
    if (hasNews || origin.folder.empty()) LocalRecords::SetAside(folder_, copy.records);
    Origin{folder_, copy.number, origin.progressAt}.Save();
    storedDigest_ = copy.age.revision ? LocalRecords::DigestOf(copy.records) : "";
    state_ = State::Ready;
    TakePaidGoodsOf(copy.records);
}

void CloudSave::TakeNewerCopy() {
    if (!newer_) return;
    const Copy copy = *std::exchange(newer_, {});
    const std::string owner = Origin::Load().folder;
    const bool changesAccount = !owner.empty() && owner != folder_;
    const Records before = LocalRecords::All();
    // What this account left here when it went may have come further than what it stored.
    const Records left = changesAccount ? LocalRecords::SetAsideFor(folder_) : Records();
    const bool resumes = LocalRecords::PassedStagesIn(left) > copy.age.passedStages;
    const Records& taken = resumes ? left : copy.records;
    LocalRecords::SetAside(owner, before);

    for (const auto& [name, holder] : CloudRecord::All()) {
        const auto bytes = taken.find(name);
        const bool isLoaded = bytes != taken.end() && holder()->LoadModelFromCloud(bytes->second);
        if (isLoaded && GameModule::SaveManager) ++GameModule::SaveManager->loadCloudSaveDataCount;
        if (!isLoaded && bytes != taken.end()) Log::Warning("The account's copy of {} cannot be read.", name);
        if (!isLoaded && (changesAccount || name == PaidGoods::kRecord)) holder()->StartAnew();
    }
    Origin{folder_, copy.number, copy.age.changedAt}.Save();
    LocalRecords::SetChangedAt(0);
    if (resumes) ProgressMade();
    TakePaidGoodsOf(!changesAccount ? before : resumes ? copy.records : left);

    storedDigest_ = copy.age.revision ? LocalRecords::DigestOf(copy.records) : "";
    hasRestored_ = !taken.empty();
    state_ = State::Ready;
    OnLoadReturnMainThread();
}

Routine CloudSave::Store() {
    // Another device may have stored something meanwhile.
    const std::vector<std::string> names{kRevisionFile};
    std::map<std::string, CloudObject> answers;
    co_await LoadUserdataHelper(folder_, names, answers);
    const CloudObject& line = answers[kRevisionFile];
    if (line.status == CloudObject::Failed) co_return;
    int64_t revision = 0;
    std::istringstream(line.content) >> revision;
    if (revision != Origin::Load().revision) {
        std::optional<Copy> there;
        co_await Fetch(there);
        if (!there) co_return;
        co_await Meet(std::move(*there));
        wanted_ = urgent_ = true;  // time may have passed: the cloud is asked anew
        co_return;
    }
    Records records = LocalRecords::All();
    if (LocalRecords::DigestOf(records) != storedDigest_) co_await Upload(std::move(records), revision + 1);
}

Routine CloudSave::Upload(Records records, int64_t revision) {
    const int64_t changedAt = LocalRecords::ChangedAt();
    const Origin next{folder_, revision, changedAt ? changedAt : Origin::Load().progressAt};
    const std::string digest = LocalRecords::DigestOf(records);

    const Records line{{kRevisionFile, fmt::format("{} {} {}", next.revision, next.progressAt, digest)}};
    bool isSafe = false;
    co_await SaveUserdataHelper(folder_, std::move(records), isSafe);
    if (isSafe) co_await SaveUserdataHelper(folder_, line, isSafe);  // last: it vouches for the records
    if (!isSafe) co_return;

    storedDigest_ = digest;
    next.Save();
    if (LocalRecords::ChangedAt() == changedAt) LocalRecords::SetChangedAt(0);
}
