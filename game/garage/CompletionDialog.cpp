#include "game/garage/CompletionDialog.h"

#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/model/CarModelPart.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CompletionDialog)
REGISTER(CompletionDialogTask)

using namespace engine;

using QzMatch3::NavigationManager;

void CompletionDialog::Show(InitArguments arguments) {
    initArguments = std::move(arguments);
    NavigationManager::instance()->Push(Ref<Component>(this), true);
    QzSoundSystem::Play(SFXType::TipOpen);
}

void CompletionDialog::OnEnable() {
    PostProcessingManager::ShowBlurredBack();
    AnimationUtility::PopupInWithScale(rect);
    tasksPool.Clear();
    for (const InitArguments::Task& task : initArguments.tasks) {
        const Ref<CompletionDialogTask> row = tasksPool.Next<CompletionDialogTask>();
        row->headerLabel->SetKey(task.name);
        row->priceLabel->text = std::to_string(task.price);
        if (task.picture) row->picture->sprite = task.picture;
        row->onComplete = [this, task] {
            NavigationManager::instance()->Pop(true);
            initArguments.onComplete(task);
        };
    }
    tasksPool.HideNotUsed();
    progressText->text = fmt::format("{}%", initArguments.progress);
    progressBar->value = float(initArguments.progress) / 100;
    QzUtil::SetActive(returnToCurrentCar, initArguments.progress == 100 && CarsDB::instance()->FixingCar());
    if (ABTestConfig::AdsConfigV26 > 1) Start(ShowTutorial());
}

void CompletionDialog::OnDisable() { PostProcessingManager::HideBlurredBack(); }

void CompletionDialog::ButtonCallback_OnBack() { OnGoBack(*NavigationManager::instance()); }

void CompletionDialog::BackToCurrentCar() {
    ButtonCallback_OnBack();
    AssembleCarScreen::Instance()->BackToCurrentCar();
}

void CompletionDialog::OnGoBack(NavigationManager& navigation) {
    QzSoundSystem::Play(backSound);
    navigation.Pop(true);
    initArguments.onCancel();
}

/// Before the first level the player is shown how parts are bought.
Routine CompletionDialog::ShowTutorial() {
    co_await Seconds(0.2f);
    if (Match3StagesDB::instance()->passedStages() > 0 || initArguments.tasks.empty()) co_return;
    const auto show = [&](const char* text) {
        GuideManager::Instance()->ShowGuide(
            {tasksPool.usedObjects.front()->GetInChildren<Control>(), {}, true, text, false});
    };
    if (GuideManager::Once(&GuideModel::IsFirstClickFixItBtn))
        show("FirstClickFixItBtnText");
    else if (GuideManager::Once(&GuideModel::IsSecondClickFixItBtn) ||
             GuideManager::Once(&GuideModel::IsThirdClickFixItBtn))
        show("");
}
