#pragma once
#include "game/persistence/savemodel/GameModel.h"
#include "game/progression/RewardList.h"
#include "game/shared/singleton/Singleton.h"

/// A letter that designers wrote; texts are keys of the language tables.
struct MailData {
    FIELDS(MailData, engine::Record, id, title, text, rewardIds)
    int id = 0;
    std::string title, text;
    std::vector<int> rewardIds;
};
struct MailConfig : engine::Asset {
    FIELDS(MailConfig, engine::Record, mailInfos)
    std::vector<MailData> mailInfos;
};

/// The player's mailbox. The game sends a letter by its id, once for ever; letters bring rewards.
class MailSystem : public BehaviourSingleton<MailSystem> {
    FIELDS(MailSystem, engine::Component)
public:
    using Stored = MailModel::MailStoreModel;

    /// The newest kind first.
    std::vector<int> GetMails() const;
    const MailData* GetMailInfoById(int id) const;
    bool IsClaimed(int id) const;
    std::vector<Reward> GetRewards(int id) const;

    void Register(int id);
    /// Pays what is in the letters and was not taken yet, and answers it, one entry for each kind of reward.
    std::vector<Reward> Claim(const std::vector<int>& ids);
    void DeleteMail(int id);

    bool IsRead(int id) const;
    void Read(int id);

    void Awake() override;

private:
    static MailModel& Model();
    static Stored* Find(int id);
    void OnSaveLoaded();
    void RegisterSubscriptions();
    void CheckRedDot() const;
};
