#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/settings/AccountType.h"

/// Base of the popups that speak of one kind of account, and show its sign.
class AccountPopup : public CommonPopupPanelBase {
    FIELDS(AccountPopup, CommonPopupPanelBase, google, apple)

    engine::Ref<engine::Sprite> google, apple;

    void Close() override;

protected:
    engine::Ref<engine::Sprite> SignOf(AccountType account) const {
        return account == AccountType::Apple ? apple : google;
    }
};

/// "... sign in failed!"
class UILoginFailPanel : public AccountPopup {
    FIELDS(UILoginFailPanel, AccountPopup, icon, tipText, continueBtn)

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> tipText;
    engine::Ref<engine::Button> continueBtn;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    PanelData SampleData() override { return AccountType::Google; }
};

/// Asks before it signs out.
class UILogout : public AccountPopup {
    FIELDS(UILogout, AccountPopup, image, tip, yesBtn, noBtn)

    engine::Ref<engine::Image> image;
    engine::Ref<engine::Label> tip;
    engine::Ref<engine::Button> yesBtn, noBtn;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;

private:
    void SignOut();
};
