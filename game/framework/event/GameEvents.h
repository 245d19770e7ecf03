#pragma once
#include "game/framework/event/EventManager.h"

struct QuestCollectData;  // what a board counted; the boards' floor knows it

// A level ended. Fired at once, so that features can queue what they show after the level.
struct Match3GameSuccessEvent : EventArgs<Match3GameSuccessEvent> {};
struct Match3GameFailedEvent : EventArgs<Match3GameFailedEvent> {};

struct QuestEventArgs : EventArgs<QuestEventArgs> {
    QuestEventArgs(std::shared_ptr<const QuestCollectData> collected = {}) : questCollectData(std::move(collected)) {}
    std::shared_ptr<const QuestCollectData> questCollectData;
};
struct ChipCollectEventArgs : EventArgs<ChipCollectEventArgs> {
    ChipCollectEventArgs(std::shared_ptr<const QuestCollectData> collected = {})
        : questCollectData(std::move(collected)) {}
    std::shared_ptr<const QuestCollectData> questCollectData;
};
struct UserScoreEventArgs : EventArgs<UserScoreEventArgs> {
    UserScoreEventArgs(int score = 0) : userScore(score) {}
    static Pooled<UserScoreEventArgs> Create(int score = 0);
    int userScore;
};

/// A reward popup was closed.
struct GetRewardEventArgs : EventArgs<GetRewardEventArgs> {};

// Signing in: to the cloud, and its outcome for whoever asked.
struct LoginEventArg : EventArgs<LoginEventArg> {};
struct LoginResultEventArgs : EventArgs<LoginResultEventArgs> {
    LoginResultEventArgs(bool result = false) : Result(result) {}
    bool Result;
};

struct BattlePassGetKeyEventArgs : EventArgs<BattlePassGetKeyEventArgs> {
    BattlePassGetKeyEventArgs(int keys = 0) : keyCount(keys) {}
    int keyCount;
};
/// Something of the pass was claimed or bought.
struct BattlePassClaimRewardEventArgs : EventArgs<BattlePassClaimRewardEventArgs> {};
/// The pass's panel is to show its rows anew.
struct BattlePassRreshEventArgs : EventArgs<BattlePassRreshEventArgs> {};

// A feature's button in the garage is to think again whether it shows.
struct ShowBattlePassEventArgs : EventArgs<ShowBattlePassEventArgs> {};
struct ShowMonthlyEventArgs : EventArgs<ShowMonthlyEventArgs> {};
struct ShowShopEntryEventArgs : EventArgs<ShowShopEntryEventArgs> {};
struct ShowWeeklyEventArgs : EventArgs<ShowWeeklyEventArgs> {};

/// Fired once as the game starts, so that the first update proves the way of an event.
struct TestEventArgs : EventArgs<TestEventArgs> {
    int number = 0;
};
