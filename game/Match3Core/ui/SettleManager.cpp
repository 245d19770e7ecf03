#include "game/Match3Core/ui/SettleManager.h"

#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/AutoTestManager.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/ui/EnterGameMessage.h"
#include "game/Match3Core/ui/IHome.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/Compensation.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

namespace Match3Core {

using engine::Routine;

namespace {
constexpr int shopOpensAfter = 5;  // passed levels

WinStreak* Streak() { return engine::Single<GlobalVariables>()->winStreak; }
}  // namespace

void SettleManager::StartWinSettle(const Match3GameFinishInfo& info) {
    Match3Entry::Instance()->OnGameFinish(info);
    if (Streak()) Streak()->Add();
    GameModule::Event->FireNow(Match3GameSuccessEvent::Create());
    if (const auto home = IHome::Find()) home->OnLevelSettled(true);
    EnergyManager::instance()->AddLifeIfNotFreeEnergy();
    PendingWin::Clear();
    UserDataManager::Instance()->Save();

    if (Match3StagesDB::instance()->passedStages() == shopOpensAfter) Compensation::GrantOnce();
    const int reached = info.passedLevel + 1;
    if (reached == 5) AttributionTrack::TrackLevel5();
    if (reached == 15) AttributionTrack::TrackLevel15();
    if (reached == 30) AttributionTrack::TrackLevel30();
    AttributionTrack::Track("StageWon");
    ProductAnalyticsTrack::ProgressComplete(info.passedLevel);
    engine::Tasks::Run(PlayQueues(info.passedLevel));
}

Routine SettleManager::PlayQueues(int passedLevel) {
    co_await AnimQueueData::AfterLevel().Play();
    AnimQueueData::AfterLevel().list.clear();
    auto& popups = PopupQueueData::AfterLevel().list;
    while (!popups.empty()) {  // one by one, for a finished quest leads to its reward
        const auto next = std::min_element(popups.begin(), popups.end(), [](const PopupData& a, const PopupData& b) {
            return UIManager::GetPriority(a.UIType) < UIManager::GetPriority(b.UIType);
        });
        PopupQueueData one;
        one.AddData(*next);
        popups.erase(next);
        co_await one.Play();
    }
    if (engine::Single<TestConfig>()->isAutoMatch)
        engine::Single<AutoTestManager>()->HandleGameEnd();
    else if (passedLevel <= lastLevelBeforeChain)
        Match3Entry::Instance()->GameEnd();
    else
        GameModule::UI->OpenPanel(UIType::EnterGamePanel, EnterGameMessage{EnterGameType::Continue});
}

void SettleManager::StartLoseSettle(const Match3GameFinishInfo& info) {
    Match3Entry::Instance()->OnGameFinish(info);
    UserDataManager::Instance()->SetIsComboing(false);
    if (failLevel != info.passedLevel) failCount = 0;
    failLevel = info.passedLevel;
    if (++failCount == 3) tripleFailed();
    if (!info.haveOperation) EnergyManager::instance()->AddLifeIfNotFreeEnergy();
    GameModule::Event->FireNow(Match3GameFailedEvent::Create());
    if (const auto home = IHome::Find()) home->OnLevelSettled(false);
    UserDataManager::Instance()->Save();

    if (engine::Single<TestConfig>()->isAutoMatch) {
        engine::Single<AutoTestManager>()->HandleGameEnd();
    } else if (EnergyManager::instance()->HasEnergyForOneLife()) {
        GameModule::UI->OpenPanel(
            UIType::EnterGamePanel,
            EnterGameMessage{info.haveOperation ? EnterGameType::GameLose : EnterGameType::Continue});
    } else {
        livesRanOut();
        Match3Entry::Instance()->GameEnd();
    }
}

}  // namespace Match3Core
