#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/garage/model/TalkLine.h"

class InputHandler;

/// The owner of the present car has something to say.
class TalkingDialog : public engine::Component {
    FIELDS(TalkingDialog, engine::Component, talkLabel, nameLabel, characterImage, clickContainer, tapToContinue,
           ButtonCallback_OnClick)
public:
    using TalkLine = ::TalkLine;
    struct ShowArguments {
        std::vector<TalkLine> thingsToSay;
        std::function<void()> onComplete;
        engine::Ref<InputHandler> inputHandler;  // takes the taps, so that the car can still be turned; may be missing
    };

    engine::Ref<engine::Label> talkLabel, nameLabel;
    engine::Ref<engine::Image> characterImage;
    engine::Ref<engine::Object> clickContainer, tapToContinue;
    bool isActive = false;  // lines wait for taps

    void Show(ShowArguments arguments);
    /// Ends when the last line was tapped away.
    engine::Routine DoShow(ShowArguments arguments);
    /// Stays while the player works on the car.
    void ShowSingleLine(const std::string& toSay);
    void Hide();
    void InputHandler_OnClick(engine::Vec2) { clickParams.isClicked = true; }
    void ButtonCallback_OnClick() { clickParams.isClicked |= clickParams.isWaitingForClick; }

    void Update() override { animEnum.Step(); }

private:
    struct ClickParams {
        bool isWaitingForClick = false, isClicked = false;
    };
    engine::Routine SayLines(ShowArguments arguments);
    void SetLine(const std::string& line);

    engine::Routine animEnum;
    ClickParams clickParams;
};

/// A bubble that the animations of a scene fill and fade. No layout has one: stories are told by StoryDialogScreen.
class CharacterSpeachBubble : public engine::Component {
    FIELDS(CharacterSpeachBubble, engine::Component, label, mainCanvasGroup, characterName, SetAlpha, SetText)
public:
    engine::Ref<engine::Label> label;
    engine::Ref<engine::Visual> mainCanvasGroup;
    std::string characterName;

    void SetAlpha(float alpha) { mainCanvasGroup->color.a = alpha; }
    void SetText(const std::string& text) { label->SetKey(text); }
};
