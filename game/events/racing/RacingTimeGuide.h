#pragma once
#include "game/events/common/EventGuide.h"

/// The first time a race opens, the player is led from its start button into it.
class RacingTimeGuide : public EventGuide, public Singleton<RacingTimeGuide> {
public:
    RacingTimeGuide() : EventGuide(GuideState::RacingTimeGuide) {}
    bool IsStoryTold() const override;

private:
    void TellStory() override;
    engine::Ref<EventStartPanel> OpenStartPanel() override;
    engine::Ref<engine::Control> GuideBtn() const override;
};
