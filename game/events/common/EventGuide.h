#pragma once
#include "game/garage/guides/GuideSystem.h"

/// Introduces an event: somebody tells of it, and then the player is led from its start button through the search for
/// players to its panel.
class EventGuide {
public:
    virtual ~EventGuide() = default;

    /// Nothing happens while it runs, nor once the player has heard the story.
    void StartGuide();
    void ShowGuide();

protected:
    explicit EventGuide(GuideState state) : state_(state) {}

    virtual bool IsStoryTold() const = 0;
    virtual void TellStory() = 0;
    /// None when no round can start.
    virtual engine::Ref<class EventStartPanel> OpenStartPanel() = 0;
    virtual engine::Ref<engine::Control> GuideBtn() const = 0;

private:
    GuideStep StartStep();
    GuideStep MatchStep();

    const GuideState state_;
    engine::Ref<engine::RunningRoutine> waiting_;
};
