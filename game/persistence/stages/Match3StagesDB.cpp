/*
 * Serves the list of stages and keeps the player's progress as one record, held in memory and
 * written to a local file by SaveModel. The list comes from an asset and the progress is matched
 * to it by stage index, so the stages must be numbered before a record is looked up. A Stage holds
 * no progress itself: it reaches the shared record through instance(). OnGameStarted counts a try,
 * and OnGameComplete then settles it, moves the number of passed stages on and announces what that
 * opens.
 */
#include "game/persistence/stages/Match3StagesDB.h"

#include "engine/Engine.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/resource/LoadAsset.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/Compensation.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/records/CloudSyncData.h"
#include "game/persistence/records/ProtoIO.h"

using namespace engine;

namespace {

// The same name finds the record on the device and inside a cloud snapshot.
constexpr std::string_view kFile = "st.bytes";
constexpr int kStages = 444;    // the list that the rules of playing again were made for
constexpr int kReplayed = 345;  // its later part

// Hands over a function instead of the object, so the list need not be loaded during static
// initialisation.
const CloudRecord inTheCloud(CloudSave::matchPath, []() -> ICloudSave* { return Match3StagesDB::instance(); });

}  // namespace

Match3StagesDB* Match3StagesDB::instance() {
    struct Held {
        Ref<Match3StagesDB> list;
    };
    Ref<Match3StagesDB>& list = Single<Held>()->list;
    if (list) return list.Get();
    const std::string name = "QzMatch3.Match3StagesDB";
    Log::Info("Loading singleton from {}", name);
    // A missing test variant falls back to the plain asset, and that to an empty list.
    if (ABTestConfig::ABTestConfigV27 > 0) list = LoadAsset<Match3StagesDB>(name + "_AB");
    if (!list) list = LoadAsset<Match3StagesDB>(name);
    if (!list) list = Make<Match3StagesDB>();
    list->UpdateData();
    FileIOChanges::instance()->OnChange({list.Get(), &Match3StagesDB::ReloadModel});
    return list.Get();
}

void Match3StagesDB::UpdateData() {
    for (size_t i = 0; i < stages.size(); ++i) stages[i].index = static_cast<int>(i);
    ReloadModel();
}

// A snapshot file that cannot be decoded counts as absent; model_ itself is not changed.
Match3StagesDB::Progress Match3StagesDB::ModelFromData(const ProtoModels::CloudSyncData* snapshot) const {
    const auto* file = ProtoModels::ProtoModelExtensions::GetFile(snapshot, kFile);
    return file ? ProtoIO::LoadFromBase64String<Progress>(file->data).value_or(model_) : model_;
}

// Drops changes in memory that were not saved; a file that cannot be read gives empty progress.
void Match3StagesDB::ReloadModel() { model_ = ProtoIO::LoadFromFileLocal<Progress>(kFile).value_or(Progress()); }

void Match3StagesDB::SaveModel() { ProtoIO::SaveToFileCS(kFile, model_); }

void Match3StagesDB::ResetAll() {
    model_ = {};
    SaveModel();
}

std::optional<std::string> Match3StagesDB::GetModelToSave() {
    // Called for its side effect: it brings the count in model_ up to date before the record is
    // serialized.
    passedStages();
    return ProtoIO::SerializeModel(model_);
}

bool Match3StagesDB::LoadModelFromCloud(std::string_view bytes) {
    // Decoded aside first, so unreadable bytes leave the current progress and its file as they
    // were.
    auto progress = ProtoIO::LoadFromByteStream<Progress>(bytes);
    if (!progress) return false;
    model_ = std::move(*progress);
    SaveModel();
    return true;
}

// Once currentLevel is set it overrides the stored count: level 31 means 30 passed. The new count
// stays in memory until something calls SaveModel.
int Match3StagesDB::passedStages() {
    if (const auto level = *currentLevel) model_.passedStages = level() - 1;
    return std::max(model_.passedStages, 0);
}

// With 444 stages, 444 passed gives 99 and 788 gives 443. The next round starts 99 further on, so
// 789 gives 198.
int Match3StagesDB::StageIndex(int passed, int count) {
    if (passed < count) return passed;
    const int again = passed - count;
    return again % kReplayed + 99 * (again / kReplayed) + 99;
}

const Match3StagesDB::Stage* Match3StagesDB::currentStage() {
    if (stages.empty()) return nullptr;
    const int count = static_cast<int>(stages.size());
    // In later rounds StageIndex can point past the end of the list; the clamp then holds the
    // player at the last stage.
    return &stages[static_cast<size_t>(std::clamp(StageIndex(passedStages(), count), 0, count - 1))];
}

// Pays 40 up to 150 passed stages, 60 from 151 and 80 from 301. The test for 399 stops the growth,
// which would reach 100 at 451.
int64_t Match3StagesDB::BaseStageWonCoins() {
    const int passed = passedStages();
    return passed > 399 ? 80 : 40 + 20 * ((passed - 1) / 150);
}

// One move fewer from 444 passed stages, two from 789, and five at most, from 1824. It reads the
// stored count without asking currentLevel.
int Match3StagesDB::GetDecreaseMoves() const {
    const int again = model_.passedStages - kStages;
    return again < 0 ? 0 : std::min(again / kReplayed + 1, 5);
}

int Match3StagesDB::PassedStagesInRow(int maxStage) {
    const int current = std::clamp(model_.passedStages, 0, static_cast<int>(stages.size()) - 1);
    if (stages.empty() || stages[static_cast<size_t>(current)].timesPlayed() > 0) return 0;
    int count = 0;
    for (int i = current - 1; i >= std::max(maxStage, 0); --i) {
        // The stage that ends the walk is counted too: if the two before the current one took one
        // try and the third took two, the answer is 3.
        if (++count > 3 || stages[static_cast<size_t>(i)].timesPlayed() >= 2) break;
    }
    return count;
}

const Match3StagesDB::Stage* Match3StagesDB::GetStageForLevelName(std::string_view levelDBName,
                                                                  std::string_view levelName) const {
    const LevelReference wanted{std::string(levelDBName), std::string(levelName)};
    for (const Stage& stage : stages) {
        const auto& several = stage.multiLevelReference;
        if (stage.levelReference == wanted || std::find(several.begin(), several.end(), wanted) != several.end())
            return &stage;
    }
    return nullptr;
}

// The reference points into a vector, so adding another stage's record or replacing model_ makes
// it invalid. Even a mere query such as timesPlayed() can add a record and write the file.
Match3StagesDB::Progress::Stage& Match3StagesDB::GetModelForStage(const Stage& stage) {
    for (Progress::Stage& known : model_.stages)
        if (known.stageIndex == stage.index) return known;
    Progress::Stage& added = model_.stages.emplace_back();
    added.stageIndex = stage.index;
    added.stageName = stage.levelReference.levelName;
    for (BoosterType type : stage.forbittenBoosters)
        added.forbittenBoosters.push_back(BoosterConfig::BoosterToProtoType(type));
    SaveModel();
    return added;
}

std::vector<Match3StagesDB::LevelReference> Match3StagesDB::Stage::allLevelReferences() const {
    return multiLevelReference.empty() ? std::vector{levelReference} : multiLevelReference;
}

ProtoModels::Match3Stages::Stage& Match3StagesDB::Stage::model() const { return instance()->GetModelForStage(*this); }
int Match3StagesDB::Stage::timesPlayed() const { return model().timesPlayed; }
bool Match3StagesDB::Stage::isPassed() const { return model().isPassed; }
bool Match3StagesDB::Stage::isIntroMessageShown() const { return model().isIntroMessageShown; }

void Match3StagesDB::Stage::SetIntroMessageShown(bool shown) const {
    model().isIntroMessageShown = shown;
    instance()->SaveModel();
}

void Match3StagesDB::Stage::OnGameStarted() const {
    ++model().timesPlayed;
    instance()->SaveModel();
}

void Match3StagesDB::Stage::OnGameComplete(bool isWin, bool hasPlayedAnyMoves, int levelIndex) const {
    Match3StagesDB& list = *instance();
    Progress::Stage& progress = model();
    if (isWin) {
        progress.isPassed = true;
        // Only a win in the stage that is due moves the count, so winning an earlier one again
        // does not. With 444 passed, that is the stage at index 99.
        if (StageIndex(list.model_.passedStages, kStages) == index) ++list.model_.passedStages;
    } else if (!hasPlayedAnyMoves) {
        // Takes back the try that OnGameStarted counted.
        progress.timesPlayed = std::max(progress.timesPlayed - 1, 0);
    }
    list.SaveModel();
    if (!isWin) return;
    CheckUnlock();
    if (list.model_.passedStages == 29) AttributionTrack::TrackLevel30();
    if (list.model_.passedStages == 14) AttributionTrack::TrackLevel15();
    ProductAnalyticsTrack::ProgressComplete(levelIndex + 1);
    AttributionTrack::Track("StageWon");
}

void Match3StagesDB::Stage::CheckUnlock() {
    const int passed = instance()->passedStages();
    instance()->unlockReached(passed);
    // Tests for exactly five, so the shop entry and the grant are not triggered at later counts,
    // while unlockReached is told every time.
    if (passed != 5) return;
    GameModule::Event->Fire(ShowShopEntryEventArgs::Create());
    Compensation::GrantOnce();
}
