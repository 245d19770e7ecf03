#include "game/framework/ui/settings/UISaveProgressPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/cloud/CloudAccounts.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(UISaveProgressPanel)

void UISaveProgressPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    CloudAccounts::SaveAllUserdataToCloud();
    Refresh();
}

void UISaveProgressPanel::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}

void UISaveProgressPanel::Refresh() {
    const bool google = CloudSaveGoogle::SignedIn(), apple = !google && CloudSaveApple::SignedIn();
    googleSignOut->SetActive(google);
    appleSignOut->SetActive(apple);
    googleSignIn->SetActive(!google && !apple);
    appleSignIn->SetActive(false);
}

void UISaveProgressPanel::GoogleSignedOut() {
    googleSignIn->SetActive(true);
    googleSignOut->SetActive(false);
}

void UISaveProgressPanel::AppleSignedOut() {
    appleSignIn->SetActive(true);
    appleSignOut->SetActive(false);
    googleSignIn->SetActive(true);
}

void UISaveProgressPanel::SignIn(AccountType account) {
    // A slow sign-in of an earlier run may have succeeded since the page opened.
    if (CloudSaveGoogle::SignedIn() || CloudSaveApple::SignedIn()) return Refresh();
    asked = account;
    GameModule::Event->Subscribe(this, &UISaveProgressPanel::OnLoginResult);
    if (account == AccountType::Google)
        CloudSaveGoogle::OnGoogleSignIn();
    else
        CloudSaveApple::AppleLogin();
}

void UISaveProgressPanel::OnLoginResult(LoginResultEventArgs& e) {
    GameModule::Event->Unsubscribe(this, &UISaveProgressPanel::OnLoginResult);
    if (!e.Result) {  // after minutes, perhaps, and in the middle of a level
        if (IsOpened) GameModule::UI->OpenPanel(UIType::LoginFailPanel, asked);
        return;
    }
    googleSignIn->SetActive(false);
    appleSignIn->SetActive(false);
    (asked == AccountType::Google ? googleSignOut : appleSignOut)->SetActive(true);
    if (asked == AccountType::Google && IsOpened) GameModule::UI->OpenPanel(UIType::ApplicationQuitPanel);
}

void UISaveProgressPanel::SignOut() { GameModule::UI->OpenPanel(UIType::LogoutPanel); }
