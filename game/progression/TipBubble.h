#pragma once
#include "engine/ui/Touches.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// Tells what a reward holds, beside the thing that was tapped, until the next touch. One on a panel is enough.
class TipBubble : public engine::Component {
    FIELDS(TipBubble, engine::Component, cell)
public:
    engine::Ref<RewardItemView> cell;  // the template of a reward

    void Show(const std::vector<Reward>& rewards, const engine::Object& beside);
    void Update() override;

private:
    ComponentPool cells_;
};
