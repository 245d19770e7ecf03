#pragma once
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/match3_classic/screen/RankedBoosters.h"
#include "game/match3_classic/screen/StageScreens.h"

namespace QzMatch3 {

/// Asks whether to leave a stage that was begun, and shows what is still open.
class ExitGameConfirmDialog : public StageDialog {
    FIELDS(ExitGameConfirmDialog, StageDialog, goalPrefabsPool, rankedContainer, ButtonCallback_OnExit,
           ButtonCallback_OnQuit)
public:
    struct ExitGameConfirmArguments {
        engine::Delegate<bool> onCompleteCallback;  // true: the player leaves
        const MultiLevelGoals* goals = nullptr;
        engine::Ref<Match3Game> game;
    };
    ComponentPool goalPrefabsPool;
    engine::Ref<RankedBoostersContainer> rankedContainer;

    void Show(ExitGameConfirmArguments given);
    void ButtonCallback_OnExit();  // stay
    void ButtonCallback_OnQuit();  // leave
    void OnGoBack(NavigationManager&) override { ButtonCallback_OnExit(); }

private:
    void Init();
    void Answer(bool isLeaving);
    ExitGameConfirmArguments arguments;
};

}  // namespace QzMatch3
