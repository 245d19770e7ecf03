#include "game/garage/guides/GuideSystem.h"

#include "engine/core/Time.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/guides/Highlight.h"
#include "game/garage/guides/HollowPanel.h"
#include "game/shared/QzUtil.h"

using namespace engine;

void GuideGroup::StartGuide(std::function<void()> onComplete) {
    if (guideSteps.empty()) return;
    onAllStepComplete = std::move(onComplete);
    RunStep();
}

void GuideGroup::RunStep() {
    if (!guideSteps.empty()) return QzUtil::Call(std::function(guideSteps.front().OnEnter));
    QzUtil::Call(std::exchange(onAllStepComplete, {}));
    GuideSystem::Instance()->OnStateEnter(GuideState::None);
}

void GuideGroup::RunNext() {
    if (guideSteps.empty()) return;
    const GuideStep left = std::move(guideSteps.front());
    guideSteps.pop_front();
    QzUtil::Call(left.OnExit);
    RunStep();
}

bool GuideSystem::OnStateEnter(GuideState state) {
    if (state == state_) return false;
    OnStateChange(state_, state);
    state_ = state;
    return true;
}

bool GuideSystem::NextGroup(GuideState state) {
    if (state != state_) return false;
    for (const auto& listener : std::exchange(OnNextOne, {})) listener();  // who joins meanwhile hears the next one
    if (const auto group = GuideGroup) group->RunNext();
    return true;
}

namespace {

constexpr float secondsToLook = 3;  // the mask hides all that it introduces

void Advance() { GuideSystem::Instance()->NextGroup(GuideSystem::Instance()->CurrentState()); }

/// Listens until the control is used. Answers what ends the listening before that.
std::function<void()> Bind(const Ref<Control>& control, std::function<void()> onNext) {
    const auto owner = std::make_shared<int>();  // by which the listener finds itself
    const auto unbind = [key = owner.get(), button = control.As<Button>().Get(), toggle = control.As<Toggle>().Get(),
                         life = Watch(*control)] {
        if (life.IsOver()) return;
        if (button) button->onClick.RemoveAll(key);
        if (toggle) toggle->onChange.RemoveAll(key);
    };
    const auto used = [owner, unbind, onNext = std::move(onNext)] {
        unbind();
        QzUtil::Call(onNext);
        Advance();
    };
    if (const auto button = control.As<Button>()) button->onClick.Add(owner.get(), used);
    if (const auto toggle = control.As<Toggle>())
        toggle->onChange.Add(owner.get(), [used](bool isOn) {
            if (isOn) used();
        });
    return [owner, unbind] { unbind(); };
}

}  // namespace

void GuideUtil::GuideButtonBind(const Ref<Button>& button, std::function<void()> onNext) {
    Bind(button, std::move(onNext));
}

void GuideUtil::GuideToggleBind(const Ref<Toggle>& toggle, std::function<void()> onNext) {
    Bind(toggle, std::move(onNext));
}

GuideStep GuideUtil::StepOn(std::string key, std::function<Ref<Control>()> find, std::function<void()> onNext) {
    const auto showing = std::make_shared<Ref<RunningRoutine>>();
    const auto show = [find = std::move(find), onNext = std::move(onNext)]() -> Routine {
        const auto group = GuideSystem::Instance()->GuideGroup;
        const auto isOurs = [&] { return GuideSystem::Instance()->GuideGroup == group; };
        co_await NextFrame();  // the control before this one has done its own work
        if (const Ref<Control> control = find()) {
            const auto unbind = Bind(control, onNext);
            const Ref<PanelBase> panel = control->GetObject().GetInParents<PanelBase>();
            const auto isLeft = [&] { return panel && !panel->IsOpened; };
            float seen = 0;
            for (Highlight::ControlWatch watch(control); isOurs() && !isLeft() && !watch.IsLost();
                 co_await NextFrame()) {
                if (MaskPanel::IsShown()) continue;
                const bool isInFront = watch.IsInFront();
                if (isInFront) seen += Time::Delta();
                if (isInFront && seen >= secondsToLook)
                    HollowPanel::OpenHollowMask(true, &control->GetObject());
                else
                    HollowPanel::CloseHollowMask();
            }
            unbind();
            HollowPanel::CloseHollowMask();
            if (isLeft()) group->LeaveOutTheRest();
        }
        if (isOurs()) Advance();
    };
    return {std::move(key), [showing, show] { *showing = Tasks::Run(show); },
            [showing] {
                if (const auto running = std::exchange(*showing, {})) running->Stop();
                HollowPanel::CloseHollowMask();
            }};
}
