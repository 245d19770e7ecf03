#pragma once
#include "game/garage/story/Speaker.h"
#include "game/garage/story/StoryTimeline.h"

class CarScene;
class StoryVideoSequence;

struct AnimationCompleteParameters {
    engine::Ref<StoryTimeline> timeline;
    bool isCanceled = false;  // the player skipped it
};

/// A request to play a story. One that takes place nowhere needs no car scene.
struct StoryDialogAnimationParameters {
    engine::Ref<CarScene> carScene;
    engine::Ref<StoryTimeline> story;
    std::function<void(AnimationCompleteParameters)> onDone;
    int lastExecutedCommandIndex = 0;  // the first event to play
};

/// The phone in stories: what it shows in each state, and how it moves then.
class StoryDialogPhone : public engine::Component {
public:
    using PhoneState = StoryPhoneState;
    struct PhoneStateUI {
        FIELDS(PhoneStateUI, engine::Record, phoneState, uiContainer, animationStateName)
        PhoneState phoneState = PhoneState::Ringing;
        engine::Ref<engine::Object> uiContainer;
        std::string animationStateName;
    };
    FIELDS(StoryDialogPhone, engine::Component, phoneStatesUI, phoneAnimation)
    std::vector<PhoneStateUI> phoneStatesUI;
    engine::Ref<engine::Animator> phoneAnimation;
};

/// Plays stories over the garage: people talk, a phone rings, and the car and what stands around it take part.
class StoryDialogScreen : public engine::Component {
    FIELDS(StoryDialogScreen, engine::Component, screen, overlayCanvas, blackBarsOuter, leftCharacter, rightCharacter,
           skipButton, phoneContainer, phoneUI, textShowSpeed, ButtonCallback_OnClick, ButtonCallback_OnSkip, Tell)
public:
    engine::Ref<engine::Object> screen;  // lies on the stack of screens while a story is told
    engine::Ref<engine::Object> overlayCanvas, blackBarsOuter, skipButton, phoneContainer;
    engine::Ref<Speaker> leftCharacter, rightCharacter;
    engine::Ref<StoryDialogPhone> phoneUI;
    float textShowSpeed = 32;  // letters a second

    /// Returns at once, unless all events do.
    void ShowStoryTimeline(StoryDialogAnimationParameters parameters);
    /// For who wants to wait.
    engine::Routine Play(engine::Ref<StoryTimeline> story, engine::Ref<CarScene> carScene);
    /// By its name, for who wants to see it.
    void Tell(const std::string& story);
    void ShowScreen();
    void ButtonCallback_OnClick() { isUserClicked = true; }
    /// Only what lasts still happens: props and hinges.
    void ButtonCallback_OnSkip() { isSkipped_ = true; }

    // --- the game itself calls none of these ---
    /// The story goes on with its next event.
    void ForceEnd() { currEvtEnd = true; }

private:
    engine::Routine PlayEvents(StoryDialogAnimationParameters parameters);
    void End();
    bool PlayOnCar(const StoryTimelineEvent& event) const;
    engine::Routine PlayEvent(StoryTimelineEvent event);
    engine::Routine PlayMessageEvt(StoryMessage message);
    engine::Routine PlayAnimation(std::string name);
    void ShowPhone(StoryPhoneState state) const;
    Speaker& SideOf(const StoryMessage& message) const {
        return *(message.isLeftCharacter ? leftCharacter : rightCharacter);
    }
    void HideTexts();
    void HideActors();

    StoryDialogAnimationParameters currentAnimationParameters;
    engine::Ref<StoryVideoSequence> storyVideoSequence;  // the one shown last
    bool isUserClicked = false, currEvtEnd = false, isSkipped_ = false;
    bool areTextsShown_ = false;  // the bubbles are in the picture, so that the next one is there at once
};
