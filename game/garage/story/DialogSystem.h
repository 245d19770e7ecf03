#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/garage/cars/CharacterName.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

ENUM(DialogNodeType, int, SeasonLevel, RacingTime, PolarSurvival)

struct DialogNode {
    FIELDS(DialogNode, engine::Record, character, dialog)
    CharacterName character = CharacterName::Mechanic;
    std::string dialog;  // in English, by which the language table knows it
};

struct DialogNodes {
    FIELDS(DialogNodes, engine::Record, dialogType, dialogNodesList)
    DialogNodeType dialogType = DialogNodeType::SeasonLevel;
    std::vector<DialogNode> dialogNodesList;
};

struct DialogDB : engine::Asset {
    FIELDS(DialogDB, engine::Record, dialogNodes)
    std::vector<DialogNodes> dialogNodes;
};

/// Somebody introduces an event before the player first takes part in it, a line for each tap.
class DialogSystem : public BehaviourSingleton<DialogSystem> {
    FIELDS(DialogSystem, engine::Component, dialogPanel, dialogText, characterImage, characterName, dialogDB,
           seasonLevelEntryButton, ShowNewDialogNode, StartShowDialog)
public:
    engine::Ref<engine::Object> dialogPanel;
    engine::Ref<engine::Label> dialogText, characterName;
    engine::Ref<engine::Image> characterImage;
    engine::Ref<DialogDB> dialogDB;
    engine::Ref<engine::Button> seasonLevelEntryButton;
    engine::Event<> OnDialogEnd;

    void Init() { Seen(); }
    // Each is shown once per player; after that these do nothing, and no end is told.
    void CheckPolarSurvivalDialog() { Check(&DialogModel::isFirstOpenPolarSurvival, DialogNodeType::PolarSurvival); }
    void CheckRacingTimeDialog() { Check(&DialogModel::isFirstOpenRacingTime, DialogNodeType::RacingTime); }
    /// From the fourth car on.
    void CheckSeasonLevelDialog();
    void CheckAndShowDialogue() { CheckSeasonLevelDialog(); }

    void StartShowDialog(DialogNodeType type);
    void ShowNewDialogNode();
    void ShowGuide(DialogNodeType type);
    bool IsShowing() const { return dialogPanel && dialogPanel->IsActiveSelf(); }

    void Begin() override { Init(); }
    void Update() override;

private:
    static DialogModel& Seen();
    static bool IsSeasonDue();
    void Check(bool DialogModel::* shown, DialogNodeType type);
    void Show(const DialogNode& line);
    void PlaceSpeaker(bool isGuest);

    std::vector<DialogNode> _dialogNodes;
    size_t _dialogNodeIndex = 0;
    DialogNodeType _currentDialogNodeType = DialogNodeType::SeasonLevel;
    bool isGuest_ = false;  // who stands there now
};
