#pragma once
#include <map>

#include "game/persistence/records/Record.h"

// The save model: what the progression, store and event features remember, all in one file.
//
// Points in time ("…Time", "…Ticks") are ticks of the local clock, 0 for none. A feature creates its part when it first
// needs it.

/// Quests come in groups of three days.
struct QuestModel : StoredRecord {
    int32_t curQuestId = 0;
    int32_t currentProgress = 0;
    int32_t lastProgress = 0;               // at the last settlement of rewards
    int64_t lastQuestTicks = 0;             // midnight at which the group began
    bool isComplete = false;                // there is no quest after this one
    std::vector<int32_t> completeQuestIds;  // since the last settlement
    bool isStart = false;
};

/// The weekly leaderboard.
struct RankModel : StoredRecord {
    bool haveReward = false;
    int32_t rewardId = 0;
    bool isSettled = false;
    int32_t score = 0;
};

/// Counters of free items from earlier builds; the shop keeps its own in `ShopModel`.
struct IAAModel : StoredRecord {
    int32_t boxGotTimes = 0;
    int64_t lastBoxGetTicks = 0;
    int32_t coinGotTimes = 0;
    int64_t lastCoinGetTicks = 0;
};

struct ShopModel : StoredRecord {
    int64_t initTime = 0;  // offers that end count from here
    bool starterSaleIsPurchased = false;
    int32_t boxGotTimes = 0;  // today
    int64_t lastBoxGetTicks = 0;
    int32_t coinGotTimes = 0;  // today
    int64_t lastCoinGetTicks = 0;
    bool newStarterIsPurchased = false;
    bool isPurchasedNoAds = false;
};

struct BattlePassModel : StoredRecord {
    enum class TierRewardState : int32_t { Locked, Unlocked, Claimed };

    /// One season.
    struct CurrentBattlePassModel : StoredRecord {
        int64_t startTime = 0;
        bool ownsBattlePass = false;
        std::map<int32_t, TierRewardState> freeRewardStates;  // by tier, from 0
        std::map<int32_t, TierRewardState> premiumRewardStates;
        int32_t playerKeyCount = 0;
        int32_t battlePassUnlockLevel = 0;  // the highest open tier
        int32_t bankClaimCount = 0;         // rewards taken after the last tier
    };

    int64_t initTime = 0;                                          // seasons count from this midnight
    std::map<int64_t, CurrentBattlePassModel> allBattlePassModel;  // by the season's start
};

struct WeeklyMonthBonusModel : StoredRecord {
    enum class RewardState : int32_t { Locked, Unlocked, Claimed };

    int64_t weeklyStartTime = 0;
    int64_t monthStartTime = 0;
    int64_t noAdsTime = 0;                              // until then there are no advertisements
    std::map<int32_t, RewardState> weeklyRewardStates;  // by day, from 0
    std::map<int32_t, RewardState> monthRewardStates;
};

/// Which guides the player has seen.
struct GuideModel : StoredRecord {
    bool isOpenStreakGuide = false;
    bool isOpenWeekGuide = false;
    bool isOpenMonthGuide = false;
    bool isOpenBattlePassGuide = false;
    bool isOpenShopGuide = false;
    bool IsOpenQuestGuide = false;
    bool IsFirstClickTaskListBtn = false;
    bool IsFirstClickFixItBtn = false;
    bool IsSecondClickTaskListBtn = false;
    bool IsSecondClickFixItBtn = false;
    bool IsThirdClickTaskListBtn = false;
    bool IsThirdClickFixItBtn = false;
    bool IsFisrtClickPlayBtn = false;
    bool IsFisrtOutOfMoves = false;
    bool IsSecondClickPlayBtn = false;
    bool IsThirdClickPlayBtn = false;
    bool IsShowMoneyGuide = false;
    bool IsShowBattlePassPlayGuide = false;
};

struct MailModel : StoredRecord {
    struct MailStoreModel : StoredRecord {
        int32_t id = 0;
        std::string title;
        std::string text;
        bool isClaimedRewrad = false;
        std::vector<int32_t> rewardIds;
        bool isDelete = false;  // no longer listed, but never registered again
    };

    std::vector<MailStoreModel> mailStoreModel;  // the highest id first
};

struct MonopolyModel : StoredRecord {
    struct MonopolyMapModel : StoredRecord {
        std::vector<int32_t> gridLevelList;  // by cell
        std::vector<int32_t> mapRewardList;  // cells whose reward was taken
    };

    int32_t curMapId = 0;  // from 1
    int32_t curStep = 0;
    int32_t curSpinCount = 0;
    std::map<int32_t, MonopolyMapModel> mapModelDic;  // by map id
    int32_t rollTimes = 0;
    int64_t unlockTime = 0;
};

struct SaveFixModel : StoredRecord {
    bool isFixSave28 = false;  // the car progress was repaired, which happens once
};

/// The race against computer players.
struct LimitTimeGameModel : StoredRecord {
    struct PlayerInfo : StoredRecord {
        int32_t id = 0;  // 0 is the player
        std::string fakeName;
        std::string avatarPath;
        int32_t curForwardSetp = 0;  // never more than the race is long
        int32_t totalSetp = 0;
        int32_t difficultId = 0;
    };

    int32_t curStartLevel = 0;
    int64_t lastStartTime = 0;
    std::vector<PlayerInfo> playerInfoList;  // the player first
    std::vector<int32_t> firstRewardList;
    std::vector<int32_t> secondRewardList;
    std::vector<int32_t> thirdRewardList;
    std::vector<int32_t> rankIdList;  // in the order of arrival
    std::vector<int32_t> startedLevelList;
    bool isClaimedReward = false;
};

struct PolarSurvivalModel : StoredRecord {
    enum class EventState : int32_t { Ongoing, Win, Failed, End };

    int32_t preStartLevel = 0;
    int64_t preStartTime = 0;
    int32_t curStartLevel = 0;
    int64_t curStartTime = 0;
    int32_t curPlayerCount = 0;
    EventState curEventState = EventState::Ongoing;
    int64_t curUnlockTime = 0;
    bool isClaimedReward = false;
    bool isFirstOpenPolarSurvivalPregamePanel = false;
};

struct SeasonBattleModel : StoredRecord {
    int32_t passedLevel = 0;
    bool isFirstOpenSeasonPregamePanel = false;
};

/// Which introductions the player has seen.
struct DialogModel : StoredRecord {
    bool isFirstOpenSeasonLevel = false;
    bool isFirstOpenRacingTime = false;
    bool isFirstOpenPolarSurvival = false;
};

/// What is refilled every day.
struct PlayerInfoModel : StoredRecord {
    int64_t lastLoginTime = 0;
    int32_t retryDiscountNum = 0;
    int32_t adsRetriveCount = 0;
};

struct PiggyBankModel : StoredRecord {
    enum class EventState : int32_t { Ongoing, Win, Failed, End };

    int64_t curStartTime = 0;
    int32_t curCoins = 0;
    int32_t maxCoins = 0;
    EventState curEventState = EventState::Ongoing;
    int64_t curUnlockTime = 0;
    bool isClaimedReward = false;
    int32_t purchaseCount = 0;
    int64_t lastRefreshTime = 0;
};

struct SpecialSaleModel : StoredRecord {
    int64_t firstStartTime = 0;  // in whole seconds, unlike every other time here
    int32_t currentClaimIndex = 0;
    int32_t lastCycleNumber = 0;
};

struct GameModel : StoredRecord {
    std::shared_ptr<::QuestModel> questModel;
    std::shared_ptr<::RankModel> rankModel;
    std::shared_ptr<::IAAModel> IAAModel;
    std::shared_ptr<::BattlePassModel> battlePassModel;
    std::shared_ptr<::ShopModel> shopModel;
    std::shared_ptr<::WeeklyMonthBonusModel> weeklyMonthBonusModel;
    std::shared_ptr<::GuideModel> guideModel;
    std::shared_ptr<::MailModel> mailModel;
    std::shared_ptr<::MonopolyModel> monopolyModel;
    std::shared_ptr<::SaveFixModel> saveFixModel;
    std::shared_ptr<::LimitTimeGameModel> limitTimeGameModel;
    std::shared_ptr<::PolarSurvivalModel> polarSurvivalModel;
    std::shared_ptr<::SeasonBattleModel> seasonBattleModel;
    std::shared_ptr<::DialogModel> dialogModel;
    std::shared_ptr<::PlayerInfoModel> PlayerInfoModel;
    std::shared_ptr<::PiggyBankModel> piggyBankModel;
    std::shared_ptr<::SpecialSaleModel> specialSaleModel;

    /// Becomes the other model. Parts that both have stay the same objects, for those who hold on to them.
    void TakeOver(GameModel other);
};
