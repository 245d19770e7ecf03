#pragma once
#include "engine/ui/InputField.h"
#include "game/tools/screens/ShellScreen.h"

/// Starts the game over, or makes the player rich. The way to the two screens below shows itself to developers only.
class SettingsScreen : public ShellScreen {
    FIELDS(SettingsScreen, ShellScreen, experimentsButton, stagesSelectionButton, ButtonCallback_ShowExperimentsScreen,
           ButtonCallback_ShowStageSelectionScreen, ButtonCallback_ResetGameProgress, ButtonCallback_ResetAndGiveStars,
           ButtonCallback_GiveStars, ButtonCallback_ClearCache)
public:
    engine::Ref<engine::Object> experimentsButton, stagesSelectionButton;

    static void ResetGameProgress();

    void ButtonCallback_ShowExperimentsScreen();
    void ButtonCallback_ShowStageSelectionScreen();
    void ButtonCallback_ResetGameProgress();
    void ButtonCallback_ResetAndGiveStars();
    void ButtonCallback_GiveStars();
    void ButtonCallback_ClearCache();

    void OnEnable() override;
};

/// Starts the game over under a tester's name.
class ExperimentsScreen : public ShellScreen {
    FIELDS(ExperimentsScreen, ShellScreen, label, ButtonCallback_StartExperiment)
public:
    engine::Ref<engine::InputField> label;

    void Show() { Push(false); }
    void ButtonCallback_StartExperiment();
    void OnEnable() override;
};

/// Goes through the stages: the shown one is the next to be played.
class StageSelectionScreen : public ShellScreen {
    FIELDS(StageSelectionScreen, ShellScreen, stageLabel, stageNameFormat, ButtonCallback_OnLeft,
           ButtonCallback_OnRight, ButtonCallback_OnBack)
public:
    engine::Ref<engine::Label> stageLabel;
    std::string stageNameFormat = "{0}: {1} {2}";  // its index, the level's name, and that of its database

    void Show() { Push(false); }
    void ButtonCallback_OnLeft() { Go(-1); }
    void ButtonCallback_OnRight() { Go(1); }
    void ButtonCallback_OnBack() { Close(); }
    void OnEnable() override;

private:
    void Go(int stages);
    void Refresh();
};
