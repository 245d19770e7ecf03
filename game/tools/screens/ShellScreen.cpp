/*
 * Gives the testers' screens their common moves: opening, closing, switching between sets of
 * widgets, and leading to the legal texts.
 */
#include "game/tools/screens/ShellScreen.h"

#include "game/framework/ui/Links.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(ShellScreen)

using QzMatch3::NavigationManager;

void ShellScreen::Close() { NavigationManager::instance()->Pop(true); }

void ShellScreen::Push(bool isModal) {
    NavigationManager::instance()->Push(engine::Ref<engine::Component>(this), isModal);
}

void ShellScreen::ShowOnly(const VisualStyleSet& style) const {
    // Hiding comes first: a style applied before it would have its own widgets switched off again.
    for (const auto& widget : widgetsToHide) widget->SetActive(false);
    style.Apply();
}

void ShellScreen::OpenTermsOfUse() {
    Links::OpenTermsOfUse();
    QzSoundSystem::Play(SFXType::ButtonPress);
}

void ShellScreen::OpenPrivacyPolicy() {
    Links::OpenPrivacyPolicy();
    QzSoundSystem::Play(SFXType::ButtonPress);
}
