#pragma once
#include "game/shared/navigation/NavigationManager.h"

/// A small screen that testers open from their panel. Any of its buttons may close it, or lead to a page in the
/// browser.
class ShellScreen : public QzMatch3::UILayer {
    FIELDS(ShellScreen, QzMatch3::UILayer, Close, TermsOfService, PrivacyPolicy)
public:
    ShellScreen() { escToGoBack = true; }
    void OnEnable() override;

    void Close();
    void TermsOfService();
    void PrivacyPolicy();
};
