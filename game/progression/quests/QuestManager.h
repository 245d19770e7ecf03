#pragma once
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/tables/TableRows.h"
#include "game/shared/match3/QuestCollectData.h"

namespace engine {
class Sprite;
}

/// Something about the quests has happened.
struct QuestEvent : EventArgs<QuestEvent> {};

/// Quests ask for pieces of one kind, which won levels bring. A group of them lasts three days; each one that is
/// finished leads on to the next, with what was left over. The model is changed at once; the panels follow from the
/// progress shown last, and then let the rewards be paid.
class QuestManager : public FrameworkModule {
    FIELDS(QuestManager, engine::Component)
public:
    static int UnlockLevel();
    bool IsUnlock() const;
    /// At every login.
    void QuestInit();
    /// Null for an unknown id.
    static const cfg::Quest* GetQuest(int questId);
    /// Throws for an id below 1.
    static int GetGroupId(int id);

    bool IsStart() const { return Model().isStart; }  // the player knows what to collect; before that nothing counts
    void SetIsStart(bool isStart);
    bool IsComplete() const { return Model().isComplete; }
    int64_t GetLeftTicks() const;

    engine::Event<> changed;

    // --- the present quest ---
    int GetCurQuestId() const { return Model().curQuestId; }
    int GetCurrentProgress() const { return Model().currentProgress; }
    int GetLastProgress() const { return Model().lastProgress; }
    int GetCurTotalProgress() const { return GetTotalProgress(Model().curQuestId); }
    float GetCurrentPart() const { return float(GetCurrentProgress()) / float(GetCurTotalProgress()); }
    int GetTotalProgress(int questId) const;
    int GetCurQuestIndexInGroup() const { return Model().curQuestId % groupSize; }  // from 1
    const std::vector<int32_t>& GetCompleteQuestIds() const { return Model().completeQuestIds; }
    engine::Ref<engine::Sprite> GetCurRewardIcon() const { return GetRewardIcon(Model().curQuestId); }
    engine::Ref<engine::Sprite> GetRewardIcon(int questId) const;

    // --- its group ---
    int GetQuestCount() const;
    int GetRewardIdByIndex(int index) const;  // of the quest in that place, from 0; -1 for none
    std::optional<Reward> GetRewardByIndex(int index) const;
    engine::Ref<engine::Sprite> GetQusetIcon() const;  // of what it collects
    std::string GetDesc() const;

    /// How many of a level's pieces would count.
    int GetMatchQuestCount(const std::vector<QuestCollectData::ChipItem>& chipItems) const;
    int GetLastMatchProgress() const { return lastMatchProgress; }
    bool HasUnsettledProgress() const {
        return GetLastProgress() < GetCurrentProgress() || !GetCompleteQuestIds().empty();
    }
    void UpdateLastProgress() { Model().lastProgress = Model().currentProgress; }
    /// Pays the quests that were finished, once what led there has been shown.
    void SettleReward();

    // --- for developers ---
    void SetLastQuestTicks(int64_t ticks);
    void AddProgress(int count) { progressInOneMatch += count; }  // counts with the next level

    int Priority() const override { return ModulePriority::Quest; }
    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    void ClearProgress() { progressInOneMatch = 0; }

private:
    static constexpr int groupSize = 1000;  // ids are the group times this, and the place in it from 1

    static QuestModel& Model();
    /// Gives a save that has no quests yet, or no quest of ours, the first one, from today.
    static void InitQuests();
    const cfg::Quest* InGroup(int place) const { return GetQuest(GetGroupId(GetCurQuestId()) * groupSize + place); }
    bool Counts(const QuestCollectData::ChipItem& item) const;
    void DoQuest(const QuestCollectData::ChipItem& item);
    void SettleProgress();
    void NextQuest(int surplus);
    /// Of the quest that follows the present one. After the last of a group it stays, and the group is complete.
    int GetNextId();
    int GetNextGroupId() const;
    void OnGameComplete(QuestEventArgs& e);
    void OnGameSettled(Match3GameSuccessEvent& e);
    void BeginGroup(int questId, int64_t midnight);
    void Save();

    int progressInOneMatch = 0, lastMatchProgress = 0;
    bool isLoaded_ = false;
};
