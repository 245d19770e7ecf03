#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/ui/PanelBase.h"

ENUM(AccountType, int, Google, Apple)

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

/// "... sign in failed!"
class UILoginFailPanel : public CommonPopupPanelBase {
    FIELDS(UILoginFailPanel, CommonPopupPanelBase, icon, tipText)
    void Open(const PanelData& userData) override;
    void Close() override;
    PanelData SampleData() override { return AccountType::Google; }

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> tipText;
};

/// Asks before it signs out.
class UILogout : public CommonPopupPanelBase {
    FIELDS(UILogout, CommonPopupPanelBase, image, tip, Yes)
    void Open(const PanelData& userData) override;
    void Close() override;
    void Yes();

    engine::Ref<engine::Image> image;
    engine::Ref<engine::Label> tip;
};
