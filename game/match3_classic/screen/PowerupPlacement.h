#pragma once
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/shared/input/InputHandler.h"

namespace QzMatch3 {

/// Lies over the stage while the player chooses where a powerup strikes, and takes the powerup from the inventory. A
/// press beside the board puts it away.
class PowerupPlacementHandler : public engine::Component {
    FIELDS(PowerupPlacementHandler, engine::Component, inputHandler, widgetsToHide, powerups, btnDice, descriptionLabel,
           OnDiceClick)
public:
    struct InitArguments {
        const PowerupsDB::PowerupDefinition* powerup = nullptr;
        engine::Ref<Match3Game> game;
        const LevelDefinition* level = nullptr;
        std::function<void(const PlacementCompleteArguments&)> onComplete;
    };

    engine::Ref<InputHandler> inputHandler;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    std::vector<PowerupVisual> powerups;
    engine::Ref<engine::Object> btnDice;  // the dice are for the whole board
    engine::Ref<engine::Label> descriptionLabel;
    InitArguments initArguments;

    void Show(InitArguments arguments);
    void Hide();
    void OnPress(const InputHandler::PointerData& pointer);
    void OnDiceClick();
    /// The back key puts it away, too. False when it isn't there, or a lesson needs it.
    bool TryGoBack();
    engine::Vec3 GetButtonWordPostion() const { return btnDice->Position(); }  // a lesson points at it
    static void OnComplete(const PlacementCompleteArguments& arguments);

    void Update() override;

private:
    /// The step of a lesson that says where this powerup goes; null when the player is free.
    const LevelDefinition::TutorialMatch* LessonStep() const;
    bool IsLessonReady() const;
    void ContinueLesson() const;
    void Cancel(Slot* targetSlot);
    void Place(Slot* targetSlot);
};

struct PlacementCompleteArguments {
    PowerupPlacementHandler::InitArguments initArguments;
    bool isSuccess = false;
    Slot* targetSlot = nullptr;

    bool isCancel() const { return !isSuccess; }
};

}  // namespace QzMatch3
