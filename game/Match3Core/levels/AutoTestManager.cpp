#include "game/Match3Core/levels/AutoTestManager.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/GameWinConfig.h"
#include "game/Match3Core/ui/IHome.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

using engine::Single;

namespace {
constexpr const char* savedUnder = "AutoTestLevel";
engine::Preferences& Preferences() { return engine::Application::Current().storage->preferences; }
void ResetStreak() { UserDataManager::Instance()->SetIsComboing(false); }
}  // namespace

AutoTestManager& AutoTestManager::Instance() { return *Single<AutoTestManager>(); }

void AutoTestManager::StartAutoTest() {
    const auto entry = Match3Entry::Instance();
    if (std::exchange(_isRunning, true) || !entry) return;
    entry->OnGameEnd.Add(this, &AutoTestManager::HandleGameEnd);
    ResetStreak();
}

void AutoTestManager::StopAutoTest() {
    const auto entry = Match3Entry::Instance();
    if (std::exchange(_isRunning, false) && entry) entry->OnGameEnd.Remove(this, &AutoTestManager::HandleGameEnd);
}

void AutoTestManager::TestGameEnd() {
    StartAutoTest();
    TestConfig& test = *Single<TestConfig>();
    if (test.isAutoMatch && test.isAutoTestSP) {
        std::vector<int>& levels = test.autoTestLevels;
        // A saved list may begin with another level than the one that was played.
        if (!levels.empty() && levels.front() == Match3Logic::Instance()->levelData.level) levels.erase(levels.begin());
        Preferences().SetString(savedUnder, engine::WriteRecord(IntList{levels}).ToJson());
        Preferences().Save();
        if (levels.empty()) {
            test.isAutoTestSP = test.isAutoMatch = false;
            return;
        }
        UserDataManager::Instance()->GetService().level = levels.front();
        UserDataManager::Instance()->Save();
    }
    NextLevel();
}

void AutoTestManager::NextLevel() {
    MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, false);
    GameWinConfig::Instance()->ApplyRewards();
    Match3Logic::Instance()->SettleAccounts();
    Match3Logic::Instance()->OnGameWin();  // which clears the board's scheduler
    ResetStreak();
}

void AutoTestManager::HandleGameEnd(Match3GameFinishInfo info) {
    if (!Single<TestConfig>()->isAutoMatch || !_isRunning || !info.isWin) return;
    // The flow takes the old level's scene away before it calls back.
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::MatchGame, SceneType::MatchGame, [] {
                                                         if (const auto home = IHome::Find()) home->EnterGame();
                                                     }});
}

std::vector<int> AutoTestManager::SavedLevels() {
    IntList saved;
    const std::string text = Preferences().GetString(savedUnder);
    if (!text.empty()) engine::ReadRecord(saved, engine::Data::Parse(text));
    return saved.levels;
}

}  // namespace Match3Core
