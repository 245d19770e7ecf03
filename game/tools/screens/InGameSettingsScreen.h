#pragma once
#include "engine/ui/Image.h"
#include "game/tools/screens/ShellScreen.h"

/// What can be set during a level. Many quick taps on its corner make the player a tester, or take that back.
class InGameSettingsScreen : public ShellScreen {
    FIELDS(InGameSettingsScreen, ShellScreen, testerImage, tries, waitSeconds, ButtonCallback_OnExit,
           ButtonCallback_OnRate, ButtonCallback_OnTermsOfService, ButtonCallback_PrivacyPolicy,
           ButtonCallback_OnTesterClick)
public:
    engine::Ref<engine::Image> testerImage;
    int tries = 10;         // taps that do nothing yet
    float waitSeconds = 1;  // a longer pause starts the count anew

    void ButtonCallback_OnExit();
    void ButtonCallback_OnRate();
    void ButtonCallback_OnTermsOfService() { OpenTermsOfUse(); }
    void ButtonCallback_PrivacyPolicy() { OpenPrivacyPolicy(); }
    void ButtonCallback_OnTesterClick();
    void OnEnable() override;

private:
    void ShowMark();

    double lastClickTime = 0;
    int clicks = 0;
};

ENUM(SoundType, int, Music, SoundFx)

/// Switches the music, or all other sounds.
class ToggleSoundsButton : public engine::Component {
    FIELDS(ToggleSoundsButton, engine::Component, soundType, widgetsToHide, onStyle, offStyle, OnClick)
public:
    SoundType soundType = SoundType::Music;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet onStyle, offStyle;

    bool isOff() const;
    void SetOff(bool isOff);
    void OnClick();
    void OnEnable() override;
};
