#pragma once
#include "game/framework/event/GameEvents.h"
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/settings/AccountType.h"

/// Signs the player in to or out of the account that keeps a copy of the progress.
class UISaveProgressPanel : public ScalePopupPanelBase {
    FIELDS(UISaveProgressPanel, ScalePopupPanelBase, googleSignIn, googleSignOut, appleSignIn, appleSignOut,
           GoogleSignIn, AppleSignIn, SignOut)

    void Open(const PanelData& userData) override;
    void Close() override;

    void GoogleSignIn() { SignIn(AccountType::Google); }
    void AppleSignIn() { SignIn(AccountType::Apple); }
    void SignOut();
    // The question before signing out tells these.
    void GoogleSignedOut();
    void AppleSignedOut();

    engine::Ref<engine::Object> googleSignIn, googleSignOut, appleSignIn, appleSignOut;

private:
    void Refresh();
    void SignIn(AccountType account);
    void OnLoginResult(LoginResultEventArgs& e);
    AccountType asked = AccountType::Google;
};
