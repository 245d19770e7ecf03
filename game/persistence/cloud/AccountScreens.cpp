/*
 * Lets the player pick a login and notes the resulting account id in the profile. An answer from
 * Apple goes from the button to SyncGameScreen, which saves the id and then pushes itself on the
 * stack of screens.
 */
#include "game/persistence/cloud/AccountScreens.h"

#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(QzAppleSignIn)
REGISTER(LoginProviderDialog)
REGISTER(SyncGameScreen)
REGISTER(LoginButton)

static QzMatch3::NavigationManager& Screens() { return *QzMatch3::NavigationManager::instance(); }

void LoginProviderDialog::Show(std::function<void(const LoginResponse&)> onComplete) {
    onComplete_ = std::move(onComplete);
    Screens().Push(Ref<Component>(this), true);
    QzSoundSystem::Play(SFXType::FlyIn);
}

// The response always names a provider, so only `isCancelled` tells that none was chosen.
void LoginProviderDialog::Cancel() { Answer({true, LoginProvider::FacebookLogin}, SFXType::CancelPress); }
void LoginProviderDialog::Complete(LoginProvider provider) { Answer({false, provider}, SFXType::ButtonPress); }

void LoginProviderDialog::Answer(LoginResponse response, SFXType sound) {
    // Calls a copy, because the callback may call Show again, which would replace the function
    // while it runs.
    if (const auto answer = onComplete_) answer(response);
    QzSoundSystem::Play(sound);
}

void SyncGameScreen::LoginAs(const std::string& facebookId, const std::string& appleId) {
    QzPlayerSettings& player = *QzPlayerSettings::instance();
    // Both ids are written, and callers pass an empty one for the other provider, so logging in
    // with Apple clears the Facebook id and the other way round.
    player.model.facebookPlayerId = facebookId;
    player.model.applePlayerId = appleId;
    player.Save();
    SynchronizeNow();
}

void SyncGameScreen::SynchronizeNow() { Screens().Push(Ref<Component>(this), false); }

void LoginButton::ButtonCallback_OnButtonPress() {
    if (!QzAppleSignIn::instance()->isAvailable()) return;
    // The dialog does not pop itself, so this callback closes it on every answer, a cancel
    // included.
    Screens().GetObject<LoginProviderDialog>()->Show(
        [](const LoginProviderDialog::LoginResponse&) { Screens().Pop(true); });
}

void LoginButton::LoginToApple() {
    if (!QzAppleSignIn::instance()->isAvailable()) return Log::Info("APPLE NOT AVAILABLE");
    // The answer may come when the button is gone, so the reference is tested before use.
    QzAppleSignIn::instance()->SignIn([self = Ref<LoginButton>(this)](const auto& response) {
        if (self) self->OnAppleLoginComplete(response);
    });
}

void LoginButton::OnAppleLoginComplete(const IAppleSignInProvider::SignInResponse& response) {
    Log::Info("Cancelled: {0}, UserId: {1}, Error: {2}", response.cancelled, response.user_id, response.error);
    if (response.isError()) Log::Info("ERROR: {}", response.error);
    // The user id alone decides whether to go on; the error and the cancelled flag are merely
    // logged.
    if (QzUtil::HasText(response.user_id)) Screens().GetObject<SyncGameScreen>()->LoginToApple(response.user_id);
}

void LoginButton::OnLoginComplete(const LoginResponse& response) {
    QzDebug::Log("Login Complete " + response.user_id);
    if (response.isError()) Log::Info("FACEBOK ERROR: {}", response.error);
    if (QzUtil::HasText(response.user_id)) Screens().GetObject<SyncGameScreen>()->LoginToFacebook(response.user_id);
}
