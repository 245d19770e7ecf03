#pragma once
#include "engine/animation/Animator.h"
#include "game/garage/story/Speaker.h"
#include "game/garage/story/StoryTimeline.h"

class CarScene;

/// Plays stories over whatever is on the screen: people talk, a phone rings, and the car and what stands around it take
/// part.
class StoryDialogScreen : public engine::Component {
    FIELDS(StoryDialogScreen, engine::Component, screen, leftCharacter, rightCharacter, phone, callerName,
           ButtonCallback_OnSkip, Tell)
public:
    engine::Ref<engine::Object> screen;  // shown while a story is told
    engine::Ref<Speaker> leftCharacter, rightCharacter;
    engine::Ref<engine::Animator> phone;  // a state for each state of the phone
    engine::Ref<engine::Label> callerName;

    /// Ends with the story. One that takes place nowhere needs no car scene.
    engine::Routine ShowStoryTimeline(engine::Ref<StoryTimeline> story, engine::Ref<CarScene> carScene = {});
    engine::Routine ShowStoryTimeline(engine::Ref<StoryTimelineBehaviour> story, engine::Ref<CarScene> carScene);
    /// By its name, for who wants to see it.
    void Tell(const std::string& story);
    /// Only what lasts still happens: props and hinges.
    void ButtonCallback_OnSkip() { isSkipped_ = true; }

private:
    engine::Routine Play(const StoryTimelineEvent& event, const engine::Ref<CarScene>& carScene);
    engine::Routine Say(const StoryTimelineEvent& event);
    engine::Routine ShowPhone(const std::string& stateAndCaller);
    void Reset();

    bool isSkipped_ = false;
};
