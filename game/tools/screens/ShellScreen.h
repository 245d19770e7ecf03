#pragma once
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/view/VisualStyleSet.h"

/// A small screen that testers open from their panel.
class ShellScreen : public QzMatch3::UILayer {
    FIELDS(ShellScreen, QzMatch3::UILayer, widgetsToHide, Close)
public:
    ShellScreen() { escToGoBack = true; }

    std::vector<engine::Ref<engine::Object>> widgetsToHide;  // all that a style may show

    void Close();

protected:
    void Push(bool isModal);
    void ShowOnly(const VisualStyleSet& style) const;
    static void OpenTermsOfUse();
    static void OpenPrivacyPolicy();
};
