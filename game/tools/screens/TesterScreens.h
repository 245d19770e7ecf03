#pragma once
#include "engine/ui/InputField.h"
#include "game/tools/screens/ShellScreen.h"

/// Starts the game over, or makes the player rich. The way to the two screens below shows itself to developers only.
class SettingsScreen : public ShellScreen {
    FIELDS(SettingsScreen, ShellScreen, experimentsButton, stagesSelectionButton, ResetGameProgress, ResetAndGiveStars,
           GiveStars, ClearCache)
public:
    engine::Ref<engine::Object> experimentsButton, stagesSelectionButton;

    void ResetGameProgress();
    void ResetAndGiveStars();
    void GiveStars();
    void ClearCache();

    void OnEnable() override;
};

/// Starts the game over under a tester's name.
class ExperimentsScreen : public ShellScreen {
    FIELDS(ExperimentsScreen, ShellScreen, label, StartExperiment)
public:
    engine::Ref<engine::InputField> label;

    void StartExperiment();
    void OnEnable() override;
};

/// Goes through the stages: the shown one is the next to be played.
class StageSelectionScreen : public ShellScreen {
    FIELDS(StageSelectionScreen, ShellScreen, stageLabel, stageNameFormat, Go)
public:
    engine::Ref<engine::Label> stageLabel;
    std::string stageNameFormat = "{0}: {1} {2}";  // its index, the level's name, and that of its database

    void Go(int stages);
    void OnEnable() override;

private:
    void Refresh();
};
