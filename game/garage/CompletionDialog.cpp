#include "game/garage/CompletionDialog.h"

#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/shared/sound/QzSoundSystem.h"

void CompletionDialog::Show(InitArguments arguments) {
    initArguments = std::move(arguments);
    QzMatch3::NavigationManager::instance()->Push(engine::Ref<engine::Component>(this), true);
    QzSoundSystem::Play(SFXType::TipOpen);
}

void CompletionDialog::ButtonCallback_OnBack() { OnGoBack(*QzMatch3::NavigationManager::instance()); }

void CompletionDialog::OnGoBack(QzMatch3::NavigationManager&) {
    QzSoundSystem::Play(backSound);
    if (initArguments.onCancel) initArguments.onCancel();
}

void CompletionDialog::OnEnable() { PostProcessingManager::ShowBlurredBack(); }
void CompletionDialog::OnDisable() { PostProcessingManager::HideBlurredBack(); }
