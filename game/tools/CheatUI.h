#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

/// The testers' way to everything that players can't do, over all screens: `wrenchvale --developer`.
class CheatUI : public engine::Component {
    FIELDS(CheatUI, engine::Component, cheat, AbTestPanel, openButton, screens, fastFix, HideUI, doShow, CloseCheat,
           OpenAbTestShow, CloseAbTestShow, Callback_OnClick, ResetVIP, ReStart, FastFix, OpenFastFix, CloseFastFix,
           SetLogText)
public:
    engine::Ref<engine::Object> cheat, AbTestPanel, openButton;
    engine::Ref<engine::Object> screens;  // whose children can be opened by their names, see NavigationButton
    engine::Ref<engine::Toggle> fastFix;  // new parts are on the car at once

    void doShow();
    void CloseCheat();
    void OpenAbTestShow();
    void CloseAbTestShow();
    /// Every fifth call hides all that would disturb a picture of the garage, or shows it again.
    void HideUI();

    void Callback_OnClick();  // the next car
    static void RefreshGarage();
    void ResetVIP();
    void ReStart();
    void SetLogText(const std::string& text);
    void FastFix() { fastFix->isOn ? OpenFastFix() : CloseFastFix(); }
    void OpenFastFix();
    void CloseFastFix();

    void Awake() override;

    // --- the game itself calls none of these ---
    static engine::Ref<CheatUI> Instance();

private:
    int clickCount = 0;
    bool isHideUI = false;
};

/// The key F buys the first part that the garage offers.
class FastJumpTaskInEditor : public engine::Component {
    FIELDS(FastJumpTaskInEditor, engine::Component)
public:
    void FastJumpTask();
    void Update() override;
};

/// Lists the switches that are set from afar.
class CheatABTestShow : public engine::Component {
    FIELDS(CheatABTestShow, engine::Component, abText)
public:
    engine::Ref<engine::Label> abText;

    void OnEnable() override;
    void OnDisable() override { abText->text.clear(); }
};
