#pragma once
#include "engine/animation/Animator.h"

namespace QzMatch3 {

/// Words that come over the board and go, by the states InAnimation and OutAnimation.
class StageBanner : public engine::Component {
    FIELDS(StageBanner, engine::Component, animator)
public:
    engine::Ref<engine::Animator> animator;

    void Reset() { animator->Play("InitialState"); }
    // Each ends with its state, or when the banner is taken away.
    engine::Routine DoShow();
    engine::Routine DoHide();

private:
    engine::Routine PlayState(std::string state);
};

/// Says that the board is shuffled; the board waits for it.
class ShuffleContainer : public StageBanner {
    FIELDS(ShuffleContainer, StageBanner)
};

/// Says that few moves are left.
class MovesContainer : public StageBanner {
    FIELDS(MovesContainer, StageBanner, movesList, showTime)
public:
    std::vector<engine::Ref<engine::Object>> movesList;  // for one, two and three moves; the last one for five
    float showTime = 0;

    void Show(int movesRemaining);
    void Update() override { _animation.Step(); }

private:
    engine::Routine ShowAndHide();
    engine::Routine _animation;
};

/// Lies over everything and waits for a tap.
class GameTapToContinueContainer : public engine::Component {
    FIELDS(GameTapToContinueContainer, engine::Component, ButtonCallback_OnTap)
public:
    bool isTapped = false;

    void Show(std::function<void()> onTapped);
    void Hide() { SetActive(false); }
    void ButtonCallback_OnTap();

    void OnDisable() override { onTapped = {}; }

private:
    std::function<void()> onTapped;
};

}  // namespace QzMatch3
