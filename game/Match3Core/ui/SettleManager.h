#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/Match3Core/element/Match3GameFinishInfo.h"
#include "game/shared/singleton/Singleton.h"

namespace Match3Core {

/// What follows a level: everybody hears of its result, what features queued meanwhile plays and pops up, and the
/// player goes on to the next try or level, or back to the garage.
class SettleManager : public Singleton<SettleManager> {
public:
    static constexpr int lastLevelBeforeChain = 5;  // later levels follow each other without the garage between them

    void StartWinSettle(const Match3GameFinishInfo& info);
    /// Tells everybody of a win whose game was closed before its settlement; what they queue plays in the garage.
    void SettleLateWin();
    void StartLoseSettle(const Match3GameFinishInfo& info);

    // For offers that answer how it goes.
    engine::Event<> tripleFailed;  // the same level was lost three times in a row
    engine::Event<> livesRanOut;
    engine::Event<int> paidWithoutDialog;  // the coins of a win whose game was closed before its dialog came

    // --- the game itself calls none of these ---
    /// Features queue through AnimQueueData and PopupQueueData themselves.
    static void AddAnimData(AnimData data) { AnimQueueData::AddAnimData(std::move(data)); }
    static void AddPopupData(PopupData data) { PopupQueueData::AddDataToQueue(std::move(data)); }

private:
    static void TellWin(int passedLevel);
    static engine::Routine PlayQueues();
    static engine::Routine GoOn(int passedLevel);
    int failCount = 0, failLevel = 0;
};

}  // namespace Match3Core
