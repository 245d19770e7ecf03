#include "game/framework/ui/settings/AccountPopups.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/settings/UISaveProgressPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/cloud/CloudAccounts.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(UILoginFailPanel)
REGISTER(UILogout)

void AccountPopup::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}

void UILoginFailPanel::OnInit(const PanelData& userData) {
    AccountPopup::OnInit(userData);
    continueBtn->onClick.Add(this, &UILoginFailPanel::ClosePanel);
}

void UILoginFailPanel::Open(const PanelData& userData) {
    const AccountType account = userData.Get<AccountType>();
    icon->sprite = SignOf(account);
    tipText->SetKey(account == AccountType::Apple ? "AppleSignInFailed" : "GoogleSignInFailed");
}

void UILogout::OnInit(const PanelData& userData) {
    AccountPopup::OnInit(userData);
    yesBtn->onClick.Add(this, &UILogout::SignOut);
    noBtn->onClick.Add(this, &UILogout::ClosePanel);
}

void UILogout::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    const AccountType account = CloudSaveGoogle::SignedIn() ? AccountType::Google : AccountType::Apple;
    image->sprite = SignOf(account);
    tip->SetKey(account == AccountType::Apple ? "SignOutApple" : "SignOutGoogle");
}

void UILogout::SignOut() {
    const bool isGoogle = CloudSaveGoogle::SignedIn();
    isGoogle ? CloudSaveGoogle::GoogleSignOut() : CloudSaveApple::AppleSignOut();
    if (const auto page = GameModule::UI->GetPanel<UISaveProgressPanel>(UIType::LoginPanel))
        isGoogle ? page->GoogleSignedOut() : page->AppleSignedOut();
    ClosePanel();
}
