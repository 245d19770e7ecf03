/*
 * Runs the quests: counts the pieces that levels bring, leads from one quest to the next, queues
 * the panels and pays. OnGameComplete adds up what counts and settles it into the saved model,
 * OnGameSettled queues the panel that shows it, and SettleReward pays the ids gathered in
 * completeQuestIds. Until then lastProgress stays behind currentProgress, which tells the panels
 * that there is something to show. OnUpdate begins the next group when the time is up. The saved
 * state is reached through Model(), which creates it where it is lacking.
 */
#include "game/progression/quests/QuestManager.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/persistence/tables/Tables.h"
#include "game/shared/timing/TimeSpan.h"

using namespace engine;

REGISTER(QuestManager)

namespace {
constexpr int64_t period = 3 * Clock::day;
const cfg::TbQuest& questDic() { return GameModule::DataTable->Table().TbQuest; }
}  // namespace

int QuestManager::UnlockLevel() { return UnlockLevels::UnlessReduced(UnlockLevels::Table().quests); }
bool QuestManager::IsUnlock() const { return Match3StagesDB::instance()->passedStages() >= UnlockLevel(); }

QuestModel& QuestManager::Model() {
    InitQuests();  // the save may have been replaced since the last look
    return *GameModelManager::GetGameModel().questModel;
}

void QuestManager::InitQuests() {
    auto& model = GameModelManager::GetGameModel().questModel;
    // A model without a valid quest id is replaced as a whole, with its progress. The quest table
    // must have at least one row for this.
    if (model && model->curQuestId > 0) return;
    model = std::make_shared<QuestModel>();
    model->curQuestId = questDic().DataList().front().Id;
    model->lastQuestTicks = Clock::Today();
    GameModelManager::Save();
}

void QuestManager::Save() {
    GameModelManager::Save();
    changed();
}

const cfg::Quest* QuestManager::GetQuest(int questId) { return questDic().GetOrDefault(questId); }

// --- what the panels ask ---

void QuestManager::SetIsStart(bool isStart) {
    // Saves and tells listeners only if the value really changes.
    if (std::exchange(Model().isStart, isStart) != isStart) Save();
}

int QuestManager::GetGroupId(int id) {
    if (id <= 0) throw std::invalid_argument(fmt::format("id:{0} is invalid", id));
    // Quest 3002 is in group 3, at place 2.
    return id / groupSize;
}

int64_t QuestManager::GetLeftTicks() const {
    // When 2.5 days have passed since the counted day, half a day is left. Past the end it stays
    // at 0 until OnUpdate begins the next group.
    return std::max<int64_t>(TimeSpan::CountedDay(Model().lastQuestTicks) + period - Clock::Now(), 0);
}

int QuestManager::GetTotalProgress(int questId) const {
    const cfg::Quest* quest = GetQuest(questId);
    // At least 1, even for an unknown quest, because GetCurrentPart divides by it.
    return quest ? std::max(quest->TotalProgress, 1) : 1;
}

int QuestManager::GetQuestCount() const {
    // Counts places from 1 up to the first gap: 1001, 1002 and 1004 give 2.
    int count = 0;
    while (InGroup(count + 1)) ++count;
    return count;
}

int QuestManager::GetRewardIdByIndex(int index) const {
    // Indexes start at 0, places at 1.
    const cfg::Quest* quest = InGroup(index + 1);
    return quest ? quest->RewardId : -1;
}

std::optional<Reward> QuestManager::GetRewardByIndex(int index) const {
    return GameModule::RewardManager->GetReward(GetRewardIdByIndex(index));
}

Ref<Sprite> QuestManager::GetRewardIcon(int questId) const {
    const cfg::Quest* quest = GetQuest(questId);
    return quest ? GameModule::RewardManager->GetRewardIconById(quest->RewardId) : nullptr;
}

Ref<Sprite> QuestManager::GetQusetIcon() const {
    // The first quest of a group gives the icon and the description for the whole group.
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
    ProcedureLogin::SaveLoaded().Add(LoginStep::Quest, this, &QuestManager::QuestInit);
    Match3StagesDB::instance()->unlockReached.Add(this, [](int passed) {
        // Equality, so that the tips are queued when the unlock level is reached and not again at
        // later ones.
        if (passed != UnlockLevel()) return;
        PopupQueueData::AfterLevel().AddData({UIType::QuestTipsPanel});
        if (const auto garage = AssembleCarScreen::Instance()) garage->RefreshQuestProgress();
    });
}

void QuestManager::QuestInit() {
    // Until this is set, OnUpdate and Shutdown leave the model alone, so no quests are created or
    // saved before the player's save is there.
    isLoaded_ = true;
    changed();
}

void QuestManager::Shutdown() {
    if (isLoaded_) GameModelManager::Save();
}

void QuestManager::OnUpdate(float, float) {
    if (!isLoaded_ || !IsUnlock()) return;
    const int64_t today = Clock::Today(), elapsed = today - TimeSpan::CountedDay(Model().lastQuestTicks);
    // The remainder keeps the rhythm of three days after a long absence: begun on day 0 and seen
    // again on day 7, 7 % 3 is 1, so the new group counts from day 6 and has two days left.
    if (elapsed >= period) BeginGroup(GetNextGroupId(), today - elapsed % period);
}

/// However long the player was away, the next group is the one after the last that was seen.
int QuestManager::GetNextGroupId() const {
    const auto& questList = questDic().DataList();
    const int group = GetGroupId(GetCurQuestId());
    // Gives the id of a quest, not of a group: from 2004 it leads to 3001, and from the last group
    // back to the first quest. This relies on group numbers without gaps and on a table sorted by
    // id.
    return group < GetGroupId(questList.back().Id) ? (group + 1) * groupSize + 1 : questList.front().Id;
}

void QuestManager::BeginGroup(int questId, int64_t midnight) {
    QuestModel& model = Model();
    model.curQuestId = questId;
    model.lastQuestTicks = midnight;
    // The list of finished quests is not cleared, so what was earned in the old group is still
    // paid by SettleReward.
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
    const cfg::Quest* quest = GetQuest(Model().curQuestId);
    if (!quest || !IsUnlock() || !IsStart() || IsComplete()) return false;
    // Both rockets count as the horizontal one, so a quest for rockets has to name that kind in
    // the table.
    const auto kind =
        item.chipType == QzMatch3::ChipType::VerticalRocket ? QzMatch3::ChipType::HorizontalRocket : item.chipType;
    // The colour matters for plain chips only; for other pieces SubType is not looked at.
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
    // All pieces are measured against the quest that is current now, as settling comes after the
    // loop. What is left over then goes to the next quest, whatever kind that asks for.
    for (const auto& item : e.questCollectData->chipList) DoQuest(item);
    SettleProgress();
}

void QuestManager::DoQuest(const QuestCollectData::ChipItem& item) {
    if (Counts(item)) progressInOneMatch += item.num;
}

void QuestManager::SettleProgress() {
    if (IsComplete()) return;
    // The exchange empties the counter, so a level is not added twice; a negative count brings 0.
    lastMatchProgress = std::max(0, std::exchange(progressInOneMatch, 0));
    Model().currentProgress += lastMatchProgress;
    // One level can finish several quests. With 8 of 10 and 15 new pieces there are 23: the quest
    // is finished and 13 go on; if the next asks for 12, it is finished too and 1 remains. After
    // the last quest of the group IsComplete ends the loop.
    while (!IsComplete() && GetCurrentProgress() >= GetCurTotalProgress()) {
        // The id is noted and the surplus worked out before NextQuest changes the current quest,
        // on which both depend.
        Model().completeQuestIds.push_back(GetCurQuestId());
        NextQuest(GetCurrentProgress() - GetCurTotalProgress());
    }
    Save();
}

void QuestManager::NextQuest(int surplus) {
    Model().currentProgress = surplus;
    Model().curQuestId = GetNextId();
}

int QuestManager::GetNextId() {
    const int id = GetCurQuestId();
    // 1003 leads to 1004 if the table has it. A missing id ends the group, so places must follow
    // each other without gaps.
    if (GetQuest(id + 1)) return id + 1;
    Model().isComplete = true;
    return id;
}

void QuestManager::OnGameSettled(Match3GameSuccessEvent&) {
    // Before the start nothing was counted, so the tips are queued instead. The progress panel may
    // also be queued with nothing to show, and then closes itself.
    if (IsUnlock())
        PopupQueueData::AfterLevel().AddData({IsStart() ? UIType::GameEndQuestProgressPanel : UIType::QuestTipsPanel});
}

void QuestManager::SettleReward() {
    if (!IsUnlock()) return;
    // From here on the panels have no progress left to show.
    UpdateLastProgress();
    std::vector<Reward> all;
    // The list is emptied as it is taken, so a second call pays nothing again.
    for (const int id : std::exchange(Model().completeQuestIds, {})) {
        const cfg::Quest* quest = GetQuest(id);
        std::vector<Reward> rewards;
        // A finished quest that the table no longer has, or that has no rewards, is dropped
        // without payment.
        if (!quest || !GameModule::RewardManager->TryGetRewards(quest->RewardId, rewards)) continue;
        GameModule::RewardManager->SaveRewards(rewards);
        all.insert(all.end(), rewards.begin(), rewards.end());
    }
    Save();
    // One popup shows the rewards of all the quests together, and none is queued if nothing was
    // paid.
    if (!all.empty()) PopupQueueData::AddDataToQueue({UIType::RewardPopup, RewardPopupUserData{all}});
}
