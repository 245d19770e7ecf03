/*
 * Gives testers buttons that change the saved level, the running game and the switches of
 * automatic play. The panel keeps none of this itself: it lives in TestConfig, GameConfig and the
 * user data, and Awake reads it back into a new panel's widgets. Changes of level go through GoTo,
 * which saves the number and writes the label anew.
 */
#include "game/tools/Match3Cheater.h"

#include "engine/core/Application.h"
#include "game/Match3Core/levels/AutoTestManager.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/shared/input/NumberIn.h"
#include "game/tools/BombComboStrategy.h"

namespace Match3Core {

REGISTER(Match3Cheater)

using engine::Single;

namespace {
constexpr int movesMore = 5;
}

void Match3Cheater::Awake() {
    TestConfig& test = *Single<TestConfig>();
    SetActive(test.isEnableDebug);
    // Captures nothing of the panel, so the function may stay in the shared configuration after
    // the panel is gone.
    test.combineBombs = [](Board& board) { return BombComboStrategy::Execute(&board); };
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::GameStart, this,
                                              &Match3Cheater::RefreshRemainLevel);
    RefreshLevel();
    ShowAuto();  // each level has a panel of its own, the switches stay
    isAutoSP->Set(test.isAutoTestSP, false);
    combos->Set(test.testStrategy == AutoTestStrategy::BombCombo, false);
}

void Match3Cheater::Fold() { buttons->SetActive(!buttons->IsActiveSelf()); }

int Match3Cheater::Level() { return UserDataManager::Instance()->GetService().level; }

void Match3Cheater::GoTo(int level) {
    // Level 1 is the floor: PrevLevel there asks for 0 and stays at 1. There is no upper limit
    // here, and the running board is not touched.
    UserDataManager::Instance()->GetService().level = std::max(1, level);
    UserDataManager::Instance()->Save();
    RefreshLevel();
}

void Match3Cheater::RefreshLevel() { levelTxt->text = fmt::format("Level_{}", Level()); }

void Match3Cheater::RefreshRemainLevel() {
    const TestConfig& test = *Single<TestConfig>();
    // Outside the automatic test the text stays as it was.
    if (!test.isAutoTestSP) return;
    TestInfo->text = test.autoTestLevels.empty() ? "游戏结束\n"
                                                 : fmt::format("剩余关卡: {}\n关卡列表: {}", test.autoTestLevels.size(),
                                                               fmt::join(test.autoTestLevels, ", "));
}

// More moves come from lowering the count, not from raising it: 12 becomes 7, and 3 becomes 0
// instead of -2. Without a running game nothing happens.
void Match3Cheater::AddMove() {
    if (Match3Logic* logic = Match3Logic::Instance())
        logic->SetTotleMoveCount(std::max(0, logic->TotleMoveCount() - movesMore));
}

void Match3Cheater::EnterLevel() {
    // An empty optional compares as less than 0, so a missing number is refused together with 0
    // and negative ones before it is read.
    if (const std::optional<int> level = NumberIn(*levelNum); level > 0) GoTo(*level);
}

void Match3Cheater::Auto() {
    bool& on = Single<TestConfig>()->isAutoMatch;
    on = !on;
    // The guide is flipped, not set from the new value of on, so a second press restores both.
    Single<GameConfig>()->isActiveGuide = !Single<GameConfig>()->isActiveGuide;
    ShowAuto();
}

void Match3Cheater::ShowAuto() { autoTxt->text = Single<TestConfig>()->isAutoMatch ? "Auto: On" : "Auto: Off"; }

void Match3Cheater::ExitGame() {
    Match3Entry::Instance()->OnGameFinish({});
    Match3Entry::Instance()->GameEnd();
}

void Match3Cheater::SetStrategy() {
    Single<TestConfig>()->testStrategy = combos->isOn ? AutoTestStrategy::BombCombo : AutoTestStrategy::OptimalAI;
}

std::vector<int> Match3Cheater::GetSavedLevels() { return AutoTestManager::SavedLevels(); }

void Match3Cheater::SetLevel() {
    TestConfig& test = *Single<TestConfig>();
    // Switching it off keeps the list of levels and the current level.
    test.isAutoTestSP = isAutoSP->isOn;
    if (!isAutoSP->isOn) return;
    // An empty saved list does not replace the one in TestConfig. With 12, 15 and 20 saved, the
    // player is put on level 12.
    if (const std::vector<int> saved = GetSavedLevels(); !saved.empty()) test.autoTestLevels = saved;
    if (!test.autoTestLevels.empty()) GoTo(test.autoTestLevels.front());
}

}  // namespace Match3Core
