#pragma once
#include "game/events/common/EventGuide.h"

/// The first time a round opens, the player is led from its start button onto the ice.
class PolarSurvivalGuide : public EventGuide, public Singleton<PolarSurvivalGuide> {
public:
    PolarSurvivalGuide() : EventGuide(GuideState::PolarSurvivalGuide) {}
    bool IsStoryTold() const override;

private:
    void TellStory() override;
    engine::Ref<EventStartPanel> OpenStartPanel() override;
    engine::Ref<engine::Control> GuideBtn() const override;
};
