#pragma once
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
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

    /// Null for an unknown id.
    const MailData* GetMailInfoById(int id) const;
};

/// A letter in the player's box.
struct MailInfo : MailData {
    bool isClaimedReward = false;

    std::vector<Reward> Rewards() const;
};
using MailInfos = std::vector<MailInfo>;

/// The player's mailbox. The game sends a letter by its id, once for ever; letters bring rewards.
class MailSystem : public BehaviourSingleton<MailSystem> {
    FIELDS(MailSystem, engine::Component, mailConfig)
public:
    engine::Ref<MailConfig> mailConfig;
    MailInfos mailInfos;  // the highest id first
    engine::Event<> changed;

    /// Reads the box from the save model.
    void Init();
    void Register(int mailId);
    /// Notes that its rewards were given.
    void ClaimedReward(int messageId);
    void DeleteMail(int mailId);
    void SaveData();

    bool IsRead(int mailId) const;
    void Read(int mailId);
    /// The dot counts the letters that are not read.
    void CheckRedDot() const;

    void Awake() override;

    // --- the game itself calls none of these ---
    /// Whether there ever was a letter.
    bool IsShowRedDot() const { return !model().mailStoreModel.empty(); }

private:
    static MailModel& model();
    static MailModel::MailStoreModel* Find(int id);
    void CheckIAP();

    bool isLoaded_ = false;
};
