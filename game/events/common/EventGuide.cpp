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

/// A player who presses the button while the panel still comes in is a step further just the same.
GuideStep EventGuide::StartStep() {
    GuideStep step = GuideUtil::StepOn("Start", [this] { return Ref<Control>(startBtn_); });
    step.OnEnter = [this, light = step.OnEnter] {
        const Ref<EventStartPanel> panel = OpenStartPanel();
        startBtn_ = panel ? panel->startBtn : nullptr;
        Tasks::Run(WaitForOpenAnim(panel, light));
        waiting_ = Tasks::Run(GoOnWhen([panel] { return !panel || !panel->IsOpened; }));
    };
    step.OnExit = [this, darken = step.OnExit] {
        darken();
        StopWaiting();
    };
    return step;
}

/// `IsOpenAnimEnd` would tell only of a panel's first opening.
Routine EventGuide::WaitForOpenAnim(Ref<EventStartPanel> panel, std::function<void()> then) {
    const auto hasComeIn = std::make_shared<bool>(!panel);
    if (panel) panel->onAnimationFinish.Add([hasComeIn] { *hasComeIn = true; });
    co_await Until([&] { return !panel || !panel->IsOpened || *hasComeIn; });
    if (panel && panel->IsOpened) then();
}

/// Nothing is lit here: the screen has one button.
GuideStep EventGuide::MatchStep() {
    const auto enter = [this] {
        const auto maskBtn = PanelControl(UIType::EventMatchPanel, &EventMatchPanel::continueBtn).As<Button>();
        if (maskBtn) GuideUtil::GuideButtonBind(maskBtn);
        waiting_ = Tasks::Run(GoOnWhen([] { return GameModule::UI->IsClose(UIType::EventMatchPanel); }));
    };
    return {"Match", enter, [this] { StopWaiting(); }};
}

/// For a player who has gone another way. After a won level the next window waits for the end of the guide.
Routine EventGuide::GoOnWhen(std::function<bool()> isLeft) {
    co_await NextFrame();
    co_await Until(std::move(isLeft));
    waiting_ = nullptr;
    GuideSystem::Instance()->NextGroup(state_);
}

void EventGuide::StopWaiting() {
    if (waiting_) waiting_->Stop();
}
