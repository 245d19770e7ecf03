#include "game/framework/event/GameEvents.h"

#include "game/framework/log/FrameworkLog.h"

Pooled<UserScoreEventArgs> UserScoreEventArgs::Create(int score) {
    FrameworkLog::Debug("发送{0}", score);
    return EventArgs::Create(score);
}
