#pragma once
#include "engine/ui/Touches.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// Tells what a reward holds, beside the thing that was tapped, until the next touch or until a list is scrolled. One
/// on a panel is enough.
class TipBubble : public engine::Component {
    FIELDS(TipBubble, engine::Component, cell, rewardParent)
public:
    engine::Ref<RewardItemView> cell;  // the template of a reward
    engine::Ref<engine::Object> rewardParent;

    /// Adds a cell for each.
    void Show(const std::vector<Reward>& rewards);
    void Clear() { cells_.Reset(cell, rewardParent); }
    /// Shows just these, `clearance` above a place of the world, or as far below it where there is no room.
    void Show(const std::vector<Reward>& rewards, engine::Vec3 position, float clearance);
    void Show(const std::vector<Reward>& rewards, const engine::Object& beside);
    void Close();

    void Awake() override;
    void Update() override;

private:
    ComponentPool cells_;
};
