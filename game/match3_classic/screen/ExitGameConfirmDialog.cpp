#include "game/match3_classic/screen/ExitGameConfirmDialog.h"

#include "game/match3_classic/screen/GameScreen.h"

namespace QzMatch3 {

REGISTER(ExitGameConfirmDialog)

void ExitGameConfirmDialog::Show(ExitGameConfirmArguments given) {
    arguments = std::move(given);
    PushScreen(*this, true);
    Init();
    PopUp();
    if (const auto& screen = arguments.game->gameScreen) screen->DoEndHide();
    QzSoundSystem::Play(SFXType::FlyIn);
}

void ExitGameConfirmDialog::Init() {
    GoalsPanelGoal::ListActive(goalPrefabsPool, *arguments.goals);
    if (rankedContainer) rankedContainer->Init(arguments.game->initParams.giftBoosterLevel);
}

void ExitGameConfirmDialog::Answer(bool isLeaving) {
    const ExitGameConfirmArguments asked = std::exchange(arguments, {});
    PopScreen(*this);
    if (const auto& screen = asked.game->gameScreen) screen->DoEndShow();
    asked.onCompleteCallback(isLeaving);
}

void ExitGameConfirmDialog::ButtonCallback_OnExit() {
    Answer(false);
    QzSoundSystem::Play(SFXType::CancelPress);
}

void ExitGameConfirmDialog::ButtonCallback_OnQuit() {
    Answer(true);
    ResetStreak();
}

}  // namespace QzMatch3
