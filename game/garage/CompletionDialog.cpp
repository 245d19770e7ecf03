#include "game/garage/CompletionDialog.h"

#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/model/CarModelPart.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CompletionDialog)
REGISTER(CompletionDialogTask)

using namespace engine;
using QzMatch3::NavigationManager;

void CompletionDialogTask::Init(const CompletionDialog::InitArguments::Task& shown,
                                std::function<void(CompletionDialogTask&)> onPressed) {
    task = shown;
    onComplete = std::move(onPressed);
    headerLabel->SetKey(task.name);
    priceLabel->text = std::to_string(task.price);
    if (task.part && task.part->Picture()) picture->sprite = task.part->Picture();
}

void CompletionDialog::Show(InitArguments init) {
    if (GetObject().IsActiveSelf()) return;
    initArguments = std::move(init);
    NavigationManager::instance()->Push(Ref<Component>(this), initArguments.showModal);
    QzSoundSystem::Play(SFXType::TipOpen);
}

void CompletionDialog::OnEnable() {
    PostProcessingManager::ShowBlurredBack();
    AnimationUtility::PopupInWithScale(rect);
    Init(initArguments);
}

void CompletionDialog::OnDisable() {
    QzUtil::Hide(returnToCurrentCar);
    PostProcessingManager::HideBlurredBack();
}

void CompletionDialog::Init(const InitArguments& init) {
    const Vec2 size = tasksPool.prefab->Size();
    Log::Info("Size ({}, {})", size.x, size.y);
    tasksPool.Clear();
    for (float place = -float(init.tasks.size() - 1) / 2; const InitArguments::Task& task : init.tasks) {
        const auto row = tasksPool.Next<CompletionDialogTask>();
        row->GetObject().SetLocalPosition({place++ * (size.x + padding), 0, 0});
        row->Init(task, [this](CompletionDialogTask& pressed) { CompleteDialogTask_OnPressed(pressed); });
    }
    tasksPool.HideNotUsed();
    progressText->text = fmt::format("{}%", init.progress);
    progressImage->Set(float(init.progress) / 100);
    QzUtil::SetActive(returnToCurrentCar, init.progress == 100);
    if (ABTestConfig::AreTutorialsForced()) StartUntilHidden(ShowTutorial());
}

void CompletionDialog::CompleteDialogTask_OnPressed(CompletionDialogTask& row) {
    if (IsActive() && initArguments.onComplete) initArguments.onComplete(row.task);
}

void CompletionDialog::ButtonCallback_OnBack() { OnGoBack(*NavigationManager::instance()); }

void CompletionDialog::OnGoBack(NavigationManager&) {
    QzSoundSystem::Play(backSound);
    QzUtil::Call(initArguments.onCancel);
}

/// Before the first level the player is shown how parts are bought.
Routine CompletionDialog::ShowTutorial() {
    co_await Seconds(0.2f);
    if (Match3StagesDB::instance()->passedStages() > 0 || initArguments.tasks.empty()) co_return;
    const bool isFirst = GuideManager::Once(&GuideModel::IsFirstClickFixItBtn);
    if (!isFirst && !GuideManager::Once(&GuideModel::IsSecondClickFixItBtn) &&
        !GuideManager::Once(&GuideModel::IsThirdClickFixItBtn))
        co_return;
    GuideManager::Instance()->AddGuide({tasksPool.usedObjects.front()->Get<Button>(),
                                        {},
                                        true,
                                        isFirst ? CarFixTutorial::FirstClickFixItBtnText : "",
                                        false});
    GuideManager::Instance()->ShowGuide(0, {}, {0, -150, 0}, false);
}
