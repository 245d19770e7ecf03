#include "game/progression/quests/QuestManager.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/tables/Tables.h"

using namespace engine;

REGISTER(QuestManager)

namespace {
constexpr int64_t period = 3 * Clock::day;
const cfg::TbQuest& Table() { return GameModule::DataTable->Table().TbQuest; }
}  // namespace

int QuestManager::UnlockLevel() { return ABTestConfig::AdsConfigV26 == 3 ? 99999 : 22; }
bool QuestManager::IsUnlock() const { return Match3StagesDB::instance()->passedStages() >= UnlockLevel(); }

QuestModel& QuestManager::Model() {
    auto& model = GameModelManager::GetGameModel().questModel;
    if (!model) {
        model = std::make_shared<QuestModel>();
        model->curQuestId = Table().DataList().front().Id;
        model->lastQuestTicks = Clock::Today();
        GameModelManager::Save();
    }
    return *model;
}

void QuestManager::Save() {
    GameModelManager::Save();
    changed();
}

const cfg::Quest* QuestManager::Row(int questId) { return Table().GetOrDefault(questId); }

// --- what the panels ask ---

void QuestManager::Start() {
    if (std::exchange(Model().isStart, true)) return;
    Save();
}

int64_t QuestManager::GetLeftTicks() const {
    return std::max<int64_t>(Model().lastQuestTicks + period - Clock::Now(), 0);
}

int QuestManager::GetTotalProgress(int questId) const {
    const cfg::Quest* quest = Row(questId);
    return quest ? std::max(quest->TotalProgress, 1) : 1;
}

int QuestManager::GetQuestCount() const {
    int count = 0;
    while (InGroup(count + 1)) ++count;
    return count;
}

int QuestManager::GetRewardIdByIndex(int index) const {
    const cfg::Quest* quest = InGroup(index + 1);
    return quest ? quest->RewardId : -1;
}

Ref<Sprite> QuestManager::GetRewardIcon(int questId) const {
    const cfg::Quest* quest = Row(questId);
    return quest ? GameModule::RewardManager->GetRewardIconById(quest->RewardId) : nullptr;
}

Ref<Sprite> QuestManager::GetQusetIcon() const {
    const cfg::Quest* first = InGroup(1);
    return first ? Assets::Get<Sprite>(first->IconPath) : nullptr;
}

std::string QuestManager::GetDesc() const {
    const cfg::Quest* first = InGroup(1);
    return first ? first->Desc : "";
}

// --- groups follow each other ---

void QuestManager::OnInit() {
    GameModule::Event->Subscribe(this, &QuestManager::OnGameComplete);
    GameModule::Event->Subscribe(this, &QuestManager::OnGameSettled);
}

void QuestManager::OnUpdate(float, float) {
    if (!IsUnlock()) return;
    QuestModel& model = Model();
    const int64_t today = Clock::Today();
    if (today < model.lastQuestTicks) model.lastQuestTicks = today;  // the clock was set back: the group must still end
    if (today - model.lastQuestTicks < period) return;
    const int group = model.curQuestId / groupSize;
    const auto& quests = Table().DataList();
    // However long the player was away, the next group is the one after the last that was seen.
    BeginGroup(group < quests.back().Id / groupSize ? (group + 1) * groupSize + 1 : quests.front().Id,
               today - (today - model.lastQuestTicks) % period);
}

void QuestManager::BeginGroup(int questId, int64_t midnight) {
    QuestModel& model = Model();
    model.curQuestId = questId;
    model.lastQuestTicks = midnight;
    model.currentProgress = model.lastProgress = 0;
    model.isComplete = model.isStart = false;
    Save();
}

void QuestManager::SetLastQuestTicks(int64_t ticks) {
    Model().lastQuestTicks = ticks;
    Save();
}

// --- a level was won ---

bool QuestManager::Counts(const QuestCollectData::ChipItem& item) const {
    const cfg::Quest* quest = Row(Model().curQuestId);
    if (!quest || !IsUnlock() || !IsStart() || IsComplete()) return false;
    const auto kind =
        item.chipType == QzMatch3::ChipType::VerticalRocket ? QzMatch3::ChipType::HorizontalRocket : item.chipType;
    return NameOf(kind) == quest->TargetType &&
           (kind != QzMatch3::ChipType::Chip || NameOf(item.itemColor) == quest->SubType);
}

int QuestManager::GetMatchQuestCount(const std::vector<QuestCollectData::ChipItem>& chipItems) const {
    int count = 0;
    for (const auto& item : chipItems)
        if (Counts(item)) count += item.num;
    return count;
}

void QuestManager::OnGameComplete(QuestEventArgs& e) {
    if (!IsUnlock() || !e.questCollectData) return;
    lastMatchProgress = GetMatchQuestCount(e.questCollectData->chipList) + std::exchange(extraProgress, 0);
    QuestModel& model = Model();
    if (model.isComplete) return;
    model.currentProgress += lastMatchProgress;
    while (!model.isComplete && model.currentProgress >= GetCurTotalProgress()) {
        model.currentProgress -= GetCurTotalProgress();
        model.completeQuestIds.push_back(model.curQuestId);
        if (Row(model.curQuestId + 1))
            ++model.curQuestId;
        else
            model.isComplete = true;
    }
    Save();
}

void QuestManager::OnGameSettled(Match3GameSuccessEvent&) {
    if (!IsUnlock()) return;
    const bool hasNews = GetLastProgress() < GetCurrentProgress() || !GetCompleteQuestIds().empty();
    if (!IsStart())
        PopupQueueData::AddDataToQueue({UIType::QuestTipsPanel, {}});
    else if (hasNews)
        PopupQueueData::AddDataToQueue({UIType::GameEndQuestProgressPanel, {}});
}

void QuestManager::SettleReward() {
    QuestModel& model = Model();
    model.lastProgress = model.currentProgress;
    std::vector<Reward> rewards;
    for (int id : std::exchange(model.completeQuestIds, {}))
        if (const cfg::Quest* quest = Row(id)) GameModule::RewardManager->TryGetRewardList(quest->RewardId, rewards);
    GameModule::RewardManager->SaveRewards(rewards);
    Save();
    if (!rewards.empty()) PopupQueueData::AddDataToQueue({UIType::RewardPopup, RewardPopupUserData{rewards}});
}
