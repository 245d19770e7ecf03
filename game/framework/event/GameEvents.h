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
struct UserScoreEventArgs : EventArgs<UserScoreEventArgs> {
    UserScoreEventArgs(int score = 0) : userScore(score) {}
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
