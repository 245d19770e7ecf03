#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "engine/ui/Label.h"
#include "game/tools/screens/ShellScreen.h"

/// Asks whether the player enjoys the game, and those who do for a rating.
class RatingScreen : public ShellScreen {
    FIELDS(RatingScreen, ShellScreen, mainAnimation, inState, mainlabel, yesLabel, noLabel, buttonStyle,
           clickToContinueStyle, minTimeBeforeClick, ButtonCallback_OnYes, ButtonCallback_OnNo)
public:
    engine::Ref<engine::Animator> mainAnimation;
    std::string inState;  // played with each message after the first
    engine::Ref<engine::Label> mainlabel, yesLabel, noLabel;
    VisualStyleSet buttonStyle, clickToContinueStyle;
    float minTimeBeforeClick = 0;  // seconds in which a message takes no answer yet

    void ButtonCallback_OnYes() { Answer(true); }
    void ButtonCallback_OnNo() { Answer(false); }
    void OnEnable() override;

private:
    engine::Routine DoDialogue();
    void Answer(bool yes);
    void Ask(std::string question, std::string yes, std::string no);

    struct ButtonState {
        bool isAccepted = false, isDone = true;
        double since = 0;
    } buttonState;
};
