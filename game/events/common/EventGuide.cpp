#include "game/events/common/EventGuide.h"

#include "game/events/common/EventMatchPanel.h"
#include "game/events/common/EventPanel.h"
#include "game/garage/guides/PanelControl.h"
#include "game/garage/story/DialogSystem.h"

using namespace engine;

void EventGuide::StartGuide() {
    if (IsStoryTold() || !GuideSystem::Instance()->OnStateEnter(state_)) return;
    DialogSystem::Instance()->OnDialogEnd.Add(this, &EventGuide::ShowGuide);
    TellStory();
}

void EventGuide::ShowGuide() {
    DialogSystem::Instance()->OnDialogEnd.Remove(this, &EventGuide::ShowGuide);
    const auto group = GuideSystem::Instance()->GuideGroup = std::make_shared<GuideGroup>();
    group->AddGuideStep(StartStep());
    group->AddGuideStep(MatchStep());
    group->AddGuideStep(GuideUtil::StepOn("Panel", [this] { return GuideBtn(); }));
    group->StartGuide();
}

GuideStep EventGuide::StartStep() {
    return GuideUtil::StepOn("Start", [this]() -> Ref<Control> {
        const Ref<EventStartPanel> panel = OpenStartPanel();
        return panel ? panel->startBtn : nullptr;
    });
}

/// Nothing is lit here: the screen has one button.
GuideStep EventGuide::MatchStep() {
    const auto enter = [this] {
        const auto maskBtn = PanelControl(UIType::EventMatchPanel, &EventMatchPanel::continueBtn).As<Button>();
        if (maskBtn) GuideUtil::GuideButtonBind(maskBtn);
        waiting_ = Tasks::Run([this]() -> Routine {  // for a player who has gone another way
            co_await NextFrame();
            co_await Until([] { return GameModule::UI->IsClose(UIType::EventMatchPanel); });
            waiting_ = nullptr;
            GuideSystem::Instance()->NextGroup(state_);
        });
    };
    const auto exit = [this] {
        if (waiting_) waiting_->Stop();
    };
    return {"Match", enter, exit};
}
