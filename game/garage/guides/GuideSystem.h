#pragma once
#include <deque>

#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "game/shared/singleton/Singleton.h"

ENUM(GuideState, int, None, PolarSurvivalGuide, RacingTimeGuide, BattlePassGuide)

struct GuideStep {
    std::string GuideKey;
    std::function<void()> OnEnter, OnExit;  // either may be missing
};

/// The steps of a tutorial; the first one is the one that runs.
class GuideGroup {
public:
    void AddGuideStep(GuideStep step) { guideSteps.push_back(std::move(step)); }
    /// Nothing happens without steps.
    void StartGuide(std::function<void()> onComplete = {});
    void RunStep();
    void RunNext();
    /// The step that runs is the last one.
    void LeaveOutTheRest() { guideSteps.resize(std::min<size_t>(guideSteps.size(), 1)); }

private:
    std::deque<GuideStep> guideSteps;
    std::function<void()> onAllStepComplete;
};

/// Tutorials that walk the player through several screens:
///     GuideSystem& guides = *GuideSystem::Instance();
///     if (!guides.OnStateEnter(GuideState::RacingTimeGuide)) return;
///     guides.GuideGroup = std::make_shared<GuideGroup>();
///     guides.GuideGroup->AddGuideStep(GuideUtil::StepOn("Start", FindStartButton));
///     guides.GuideGroup->StartGuide();
class GuideSystem : public Singleton<GuideSystem> {
public:
    engine::Event<GuideState, GuideState> OnStateChange;  // from, to
    std::vector<std::function<void()>> OnNextOne;         // once, at the next step
    std::shared_ptr<::GuideGroup> GuideGroup;             // set by the tutorial that starts

    GuideState CurrentState() const { return state_; }
    bool IsPlaying() const { return state_ != GuideState::None; }
    /// False while that one runs; one of another kind is taken over.
    bool OnStateEnter(GuideState state);
    /// Goes on to the next step, if that tutorial is the one that runs.
    bool NextGroup(GuideState state);

private:
    GuideState state_ = GuideState::None;
};

struct GuideUtil {
    /// The first press runs `onNext` and leads to the next step.
    static void GuideButtonBind(const engine::Ref<engine::Button>& button, std::function<void()> onNext = {});
    /// A step that ends when a control is used. Whoever has looked at its screen for 3 seconds sees it lit in the
    /// HollowPanel. It is left out when `find` has none, or when the control goes; who closes its panel instead ends
    /// the tutorial.
    static GuideStep StepOn(std::string key, std::function<engine::Ref<engine::Control>()> find,
                            std::function<void()> onNext = {});

    // --- the game itself calls none of these ---
    /// As GuideButtonBind, for a switch to on. `StepOn` takes toggles, too.
    static void GuideToggleBind(const engine::Ref<engine::Toggle>& toggle, std::function<void()> onNext = {});
};
