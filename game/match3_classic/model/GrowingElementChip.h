#pragma once
#include "game/match3_classic/model/Obstacle.h"

namespace QzMatch3 {

/// A plant pot. Every hit makes it grow, and the third one sends flowers onto chips, which count for their goal when
/// these are destroyed. It is never destroyed itself.
class GrowingElementChip : public Obstacle {
public:
    static constexpr int blossoms = 3;

    explicit GrowingElementChip(ItemColor itemColor) : Obstacle(ChipType::GrowingElement), itemColor(itemColor) {}
    const ItemColor itemColor;  // of its flowers
    int currentLevel = 0;       // blossoms that are open
    bool isGeneratingSpecificColor() const { return itemColor < ItemColor::Unknown; }

    struct PotentialElementToReceieve {
        Slot* slot;
        Chip* chip;  // in it, or null
    };
    using Targets = std::vector<PotentialElementToReceieve>;
    /// The slots that can take a flower: with a chip, and without one.
    static Targets PotentialElementToAttach(const Match3Game& game) { return TargetsOf(game, true); }
    static Targets PotentialElementToAttachEmptySlots(const Match3Game& game) { return TargetsOf(game, false); }
    /// One of the first, or else of the second; null when there is none.
    static Slot* RandomDesiredSlot(Match3Game& game);

    PieceLook look() const override { return {kind, itemColor, currentLevel + 1}; }
    Flags flags() const override;
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override {
        return goal.chipType == ChipType::GrowingElementPiece;
    }
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) override;
    void Wobble(const WobbleAnimation::Settings& settings) override { wobbleAnimation_.Init(settings); }
    void OnUpdate(float deltaTime) override { wobbleAnimation_.Update(deltaTime, transform); }

private:
    static Targets TargetsOf(const Match3Game& game, bool withChip);
    static Targets ShuffledTargets(Match3Game& game);
    void UpdateLevel(SlotDestroyParams& params);
    engine::Vec2 PlaceOfBlossom(int index) const;
    void CreateFlowers();

    WobbleAnimation wobbleAnimation_;
};

}  // namespace QzMatch3
