#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Fields.h"
#include "game/shared/singleton/Singleton.h"

/// Covers the screen while something else is brought in behind it: with a shutter that comes down, or, on the way to a
/// level, with a tip. The calls return at once. One at a time.
class LoadingPanel : public BehaviourSingleton<LoadingPanel> {
public:
    FIELDS(LoadingPanel, engine::Component, parent, animator, tutorialLoading, tutorialContainer, randomTutorialList)

    using Action = std::function<void()>;

    /// Closes, runs `action`, waits so many seconds, opens, runs `closeAction`.
    void PlaySwitchAnim(float interval, Action action = {}, Action closeAction = {});
    /// The same, but stays closed until SetFlagFalse was called.
    void PlaySwitchAnimByFlag(float interval, Action action = {}, Action closeAction = {});
    void SetFlagFalse() { flag = false; }
    /// Shows one of the tips for so many seconds. `action` runs at once.
    void PlayTutorialLoading(float interval, Action action = {}, Action closeAction = {});

    void PlayLoadIn();
    void PlayLoadOut();
    bool IsLoadInPlaying() const { return IsPlaying("LoadingIn"); }
    bool IsLoadOutPlaying() const { return IsPlaying("LoadingOut"); }
    /// The shutter or a tip is on the screen.
    bool IsInUse() const;

    engine::Ref<engine::Object> parent;      // shown while the shutter is in use
    engine::Ref<engine::Animator> animator;  // moves the shutter; without one nothing is waited for
    engine::Ref<engine::Object> tutorialLoading, tutorialContainer;
    std::vector<engine::Ref<engine::Object>> randomTutorialList;

private:
    bool IsPlaying(std::string_view state) const;
    engine::Routine Switch(float interval, Action action, Action closeAction, bool isHeld);
    engine::Routine ShowTip(float interval, Action action, Action closeAction);
    void ShowAnotherTip();

    bool flag = false;
};
