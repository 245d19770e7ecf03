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
using CloudCopies::Line;
using LocalRecords::Origin;

namespace {
constexpr float kRetrySeconds = 30, kMergeSeconds = 5;

Cloud& TheCloud() { return *Application::Current().services->cloud; }

void NoteFailedDownload() {
    if (GameModule::SaveManager) GameModule::SaveManager->failedSyncCloudSave = true;
}

std::string_view NotesIn(const CloudSave::Records& records) {
    const auto notes = records.find(PaidGoods::kRecord);
    return notes == records.end() ? "" : std::string_view(notes->second);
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
    const std::vector<std::string> names{CloudCopies::kRevisionFile};
    for (std::string tried;;) {
        std::map<std::string, CloudObject> answers;
        co_await CloudCopies::LoadUserdataHelper(folder_, names, answers);
        const CloudObject answer = answers[CloudCopies::kRevisionFile];
        if (answer.status == CloudObject::Failed) {
            NoteFailedDownload();
            copy.reset();
            co_return;
        }
        if (copy && answer.content == tried) co_return;  // damaged, but all there is
        tried = answer.content;
        const Line line = Line::From(tried);
        co_await FetchRecords(line, copy);
        // Records that do not fit may be gone: another device has stored a copy meanwhile.
        if (!copy || copy->isWhole || line.copy.empty()) co_return;
    }
}

Routine CloudSave::FetchRecords(Line line, std::optional<Copy>& copy) {
    copy.reset();
    std::vector<std::string> names;
    for (const auto& [name, holder] : CloudRecord::All()) names.push_back(name);
    std::map<std::string, CloudObject> answers;
    co_await CloudCopies::LoadUserdataHelper(line.Folder(folder_), names, answers);

    Copy found{.number = line.revision};
    for (auto& [name, object] : answers) {
        if (object.status == CloudObject::Failed || object.status == CloudObject::TooLarge) NoteFailedDownload();
        if (object.status == CloudObject::Failed) co_return;
        if (object.status == CloudObject::TooLarge) {
            Log::Warning("The account's copy of {} is too large.", name);
            found.tooLarge.insert(name);
        }
        if (object.status == CloudObject::Found) found.records[name] = object.content;
    }
    found.isWhole = line.digest == LocalRecords::DigestOf(found.records);
    // The earliest builds store the records alone, beside a line that does not speak of them.
    if (found.isWhole || !line.copy.empty()) found.age = {line.revision, line.progressAt};
    found.age.passedStages = LocalRecords::PassedStagesIn(found.records);
    copy = std::move(found);
}

bool CloudSave::IsToReplace(const Copy& copy) const {
    return IsNewer(copy) || std::ranges::any_of(LocalRecords::Lost(),
                                                [&](const std::string& name) { return copy.records.contains(name); });
}

bool CloudSave::IsNewer(const Copy& copy) const {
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
    GoOnFrom(copy);
}

/// The records here are the newer ones: they follow that copy.
void CloudSave::GoOnFrom(const Copy& copy) {
    const Origin origin = Origin::Load();
    const bool hasNews = !copy.records.empty() && copy.number != origin.revision;
    if (hasNews || origin.folder.empty()) LocalRecords::SetAside(folder_, copy.records);
    Origin{folder_, copy.number, origin.progressAt}.Save();
    LocalRecords::ForgetLost();
    storedDigest_ = copy.isWhole ? LocalRecords::DigestOf(copy.records) : "";
    state_ = State::Ready;
    PaidGoods::TakeOver(NotesIn(copy.records));
}

void CloudSave::TakeNewerCopy() {
    if (!newer_) return;
    const Copy copy = *std::exchange(newer_, {});
    if (IsNewer(copy))
        TakeAll(copy);
    else
        TakeLost(copy);
    OnLoadReturnMainThread();
}

/// This device came further, but could not read some of its records: those come from the account.
void CloudSave::TakeLost(const Copy& copy) {
    const Records before = LocalRecords::All();
    const std::set<std::string> lost = LocalRecords::Lost();
    for (const std::string& name : lost)
        if (const auto bytes = copy.records.find(name); bytes != copy.records.end())
            CloudRecord::All().at(name)()->LoadModelFromCloud(bytes->second);
    PaidGoods::GiveAgain(NotesIn(before), NotesIn(copy.records), lost);
    PaidGoods::TakeOver(NotesIn(copy.records), lost);
    GoOnFrom(copy);
    hasRestored_ = true;
    ProgressMade();
}

void CloudSave::TakeAll(const Copy& copy) {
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
        // What was paid for in a copy without notes is unknown; where they cannot be read, those here are the best.
        const bool hasNone = name == PaidGoods::kRecord && bytes == taken.end() && !copy.tooLarge.contains(name);
        if (!isLoaded && (changesAccount || hasNone)) holder()->StartAnew();
    }
    Origin{folder_, copy.number, copy.age.changedAt}.Save();
    LocalRecords::SetChangedAt(0);
    LocalRecords::ForgetLost();
    if (resumes) ProgressMade();
    PaidGoods::TakeOver(NotesIn(!changesAccount ? before : resumes ? copy.records : left));

    storedDigest_ = copy.isWhole ? LocalRecords::DigestOf(copy.records) : "";
    hasRestored_ = !taken.empty();
    state_ = State::Ready;
}

Routine CloudSave::Store() {
    // Another device may have stored something meanwhile.
    const std::vector<std::string> names{CloudCopies::kRevisionFile};
    std::map<std::string, CloudObject> answers;
    co_await CloudCopies::LoadUserdataHelper(folder_, names, answers);
    const CloudObject& answer = answers[CloudCopies::kRevisionFile];
    if (answer.status == CloudObject::Failed) co_return;
    const Line line = Line::From(answer.content);
    const bool isOurs = storedDigest_.empty() || line.digest == storedDigest_;  // two may have stored at the same time
    if (line.revision != Origin::Load().revision || !isOurs) {
        std::optional<Copy> there;
        co_await Fetch(there);
        if (!there) co_return;
        co_await Meet(std::move(*there));
        wanted_ = urgent_ = true;  // time may have passed: the cloud is asked anew
        co_return;
    }
    Records records = LocalRecords::All();
    if (LocalRecords::DigestOf(records) != storedDigest_) co_await Upload(std::move(records), line);
}

Routine CloudSave::Upload(Records records, Line former) {
    const int64_t changedAt = LocalRecords::ChangedAt();
    const Origin next{folder_, former.revision + 1, changedAt ? changedAt : Origin::Load().progressAt};
    const std::string digest = LocalRecords::DigestOf(records);
    const Line line{next.revision, next.progressAt, digest, fmt::format("{}-{}", next.revision, digest.substr(0, 16))};
    const Records lines{{CloudCopies::kRevisionFile, line.Text()}};

    CloudCopies::Remember(former.Folder(folder_));
    CloudCopies::Remember(line.Folder(folder_));
    bool isSafe = false;
    co_await CloudCopies::SaveUserdataHelper(line.Folder(folder_), std::move(records), isSafe);
    if (isSafe)
        co_await CloudCopies::SaveUserdataHelper(folder_, lines, isSafe);  // last: from here on the new copy counts
    if (!isSafe) co_return;

    storedDigest_ = digest;
    next.Save();
    if (LocalRecords::ChangedAt() == changedAt) LocalRecords::SetChangedAt(0);
    co_await CloudCopies::RemoveFormer(folder_, line.Folder(folder_));
}
