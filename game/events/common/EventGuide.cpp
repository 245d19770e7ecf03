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

/// The button is waited for, and lit, once its panel has come in.
GuideStep EventGuide::StartStep() {
    GuideStep step = GuideUtil::StepOn("Start", [this] { return Ref<Control>(startBtn_); });
    step.OnEnter = [this, light = step.OnEnter] {
        const Ref<EventStartPanel> panel = OpenStartPanel();
        startBtn_ = panel ? panel->startBtn : nullptr;
        Tasks::Run(WaitForOpenAnim(panel, light));
    };
    return step;
}

/// `IsOpenAnimEnd` would tell only of a panel's first opening.
Routine EventGuide::WaitForOpenAnim(Ref<EventStartPanel> panel, std::function<void()> then) {
    const auto hasComeIn = std::make_shared<bool>(!panel);
    if (panel) panel->onAnimationFinish.Add([hasComeIn] { *hasComeIn = true; });
    co_await Until([&] { return !panel || !panel->IsOpened || *hasComeIn; });
    then();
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
