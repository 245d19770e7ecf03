#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Label.h"
#include "game/shared/view/VisualStyleSet.h"
#include "game/tools/screens/ShellScreen.h"

/// Asks whether the player enjoys the game, and those who do for a rating.
class RatingScreen : public ShellScreen {
    FIELDS(RatingScreen, ShellScreen, rect, mainlabel, yesLabel, noLabel, buttonStyle, clickToContinueStyle,
           minTimeBeforeClick, Answer)
public:
    engine::Ref<engine::Object> rect;  // springs up with each message
    engine::Ref<engine::Label> mainlabel, yesLabel, noLabel;
    VisualStyleSet buttonStyle, clickToContinueStyle;
    float minTimeBeforeClick = 0;  // seconds in which a message takes no answer yet

    void Answer(bool yes);
    void OnEnable() override;

private:
    engine::Routine DoDialogue();
    void Ask(std::string question, std::string yes, std::string no);

    struct ButtonState {
        bool isAccepted = false, isDone = true;
        double since = 0;
    } buttonState;
};
