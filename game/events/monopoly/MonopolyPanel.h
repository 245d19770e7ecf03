#pragma once
#include "engine/animation/Skeleton.h"
#include "engine/ui/ScrollView.h"
#include "game/events/monopoly/MonopolyReward.h"
#include "game/shared/ComponentPool.h"

class Countdown;

/// All that stands around the board: the die, its button and the list of gifts.
class MonopolyPanel : public engine::Component {
    FIELDS(MonopolyPanel, engine::Component, content, row, curSpinText, closeBtn, spinBtn, diceSkeleton, scroll,
           scrollLayout, time, noThrows)
public:
    engine::Ref<engine::Object> content;
    engine::Ref<MonopolyReward> row;  // the template
    engine::Ref<engine::Label> curSpinText;
    engine::Ref<Countdown> time;  // in which won levels are throws
    engine::Ref<engine::Button> closeBtn, spinBtn;
    engine::Ref<engine::Object> noThrows;  // says how to get more
    engine::Ref<engine::Skeleton> diceSkeleton;
    engine::Ref<engine::ScrollView> scroll;
    engine::Ref<engine::LayoutGroup> scrollLayout;
    std::vector<engine::Ref<MonopolyReward>> monopolyRewards;  // in the order of their places

    void Init(const std::vector<MapGridUnlockReward>& rewards);
    void ShowSpins();
    /// The button answers while there are throws.
    void AwaitThrow();
    void RollDice(int diceNumber);
    /// The row of a place that was reached for the first time opens and flies to the top. Then the next throw may come.
    void ScrollAnim(int gridId);
    void Refresh();

private:
    void OnStopDiceAnimationAnimation();
    engine::Routine Lift(engine::Ref<engine::Object> lifted);
    engine::Tween ScrollTo(float part, float seconds);

    ComponentPool rows_;
    int currentDiceNumber_ = 1;
};
