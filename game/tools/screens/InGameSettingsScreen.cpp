/*
 * Runs the settings screen of a level and its sound switches, both on top of the profile in
 * QzPlayerSettings. Quick taps are counted until they flip the tester flag, which is saved and
 * shown by a mark. A sound button keeps no state of its own: it asks the profile, writes the
 * opposite and draws itself again.
 */
#include "game/tools/screens/InGameSettingsScreen.h"

#include "engine/core/Time.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/tools/screens/RateCallerSettings.h"

REGISTER(InGameSettingsScreen)
REGISTER(ToggleSoundsButton)

void InGameSettingsScreen::OnEnable() {
    QzSoundSystem::Play(SFXType::FlyIn);
    ShowMark();
}

void InGameSettingsScreen::ShowMark() { testerImage->color.a = QzPlayerSettings::instance()->model.isTestUser ? 1 : 0; }

void InGameSettingsScreen::ButtonCallback_OnExit() {
    Close();
    QzSoundSystem::Play(SFXType::CancelPress);
}

void InGameSettingsScreen::ButtonCallback_OnRate() {
    QzSupportMenu::instance().showRateApp(ConfigBase::instance()->rateProvider);
    QzSoundSystem::Play(SFXType::ButtonPress);
}

void InGameSettingsScreen::ButtonCallback_OnTesterClick() {
    const double now = engine::Time::RealNow();
    // The pause is measured from the previous tap, and a late tap counts as the first of a new
    // row.
    clicks = now - lastClickTime > waitSeconds ? 1 : clicks + 1;
    lastClickTime = now;
    // With tries at 10, the tenth tap still returns here and the eleventh flips the flag.
    if (clicks <= tries) return;
    // Without this the very next quick tap would flip it back.
    clicks = 0;
    QzPlayerSettings& profile = *QzPlayerSettings::instance();
    profile.model.isTestUser = !profile.model.isTestUser;
    profile.Save();
    ShowMark();
}

// --- sounds ---

bool ToggleSoundsButton::isOff() const {
    const QzPlayerSettings& profile = *QzPlayerSettings::instance();
    return soundType == SoundType::Music ? profile.isMusicOff() : profile.isSoundFXOff();
}

void ToggleSoundsButton::SetOff(bool isOff) {
    QzPlayerSettings& profile = *QzPlayerSettings::instance();
    if (soundType == SoundType::Music)
        profile.SetMusicOff(isOff);
    else
        profile.SetSoundFXOff(isOff);
}

void ToggleSoundsButton::OnEnable() {
    // Hides first, so that whatever the chosen style shows afterwards stays visible.
    for (const auto& widget : widgetsToHide) widget->SetActive(false);
    (isOff() ? offStyle : onStyle).Apply();
}

/// The click comes after the change: sounds go off in silence.
void ToggleSoundsButton::OnClick() {
    SetOff(!isOff());
    // Called by hand to draw the new state, as the button was enabled all along.
    OnEnable();
    QzSoundSystem::Play(SFXType::ButtonPress);
}
