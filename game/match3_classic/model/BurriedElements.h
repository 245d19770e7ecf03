#pragma once
#include <vector>

#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/SlotComponent.h"
#include "game/match3_classic/model/WobbleAnimation.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;
class Slot;

struct BurriedElementPiece {
    struct Settings {
        FIELDS(Settings, engine::Record, colorWhenBurried, colorWhenDugOut)
        engine::Color colorWhenBurried, colorWhenDugOut;
    };
    static const Settings& settings();
    /// It has a cover that is still to be worn down.
    static bool IsSlotBlocking(const Slot* slot);

    LevelDefinition::BurriedElement elementDefinition;
    TransformBehaviour transform;
    WobbleAnimation wobbleAnimation;
};

/// What lies buried in the board until nothing covers it any more; then it is dug out and counts for its goal.
class BurriedElements {
public:
    void Init(Match3Game& game, const LevelDefinition& level);
    void Update(float deltaTime);
    /// A slate has gone: it is dug out in the same step.
    void OnSlateDestroyed(Slot& slot, const SlotDestroyParams& params) { DigOut(&slot, params.explosionCentre); }

    const std::vector<BurriedElementPiece>& elementPieces() const { return pieces_; }  // still buried
    bool ContainsPosition(IntVector2 position) const;
    bool IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const;
    void AddToGoalsAtStart(Match3Goals& goals) const;
    void WobbleAll();

private:
    void DigOut(Slot* slot, IntVector2 explosionCentre);
    bool IsBuried(const BurriedElementPiece& piece) const;

    Match3Game* game_ = nullptr;
    std::vector<BurriedElementPiece> pieces_;
};

/// One that travels on a belt.
class SlotBurriedElement : public SlotComponent {
public:
    int sortingOrder() const override { return 2; }
    int blockerLevel() const override { return 1; }
    Flags flags() const override { return isMovingWithConveyor; }
    PieceLook look() const override { return {ChipType::BurriedElement}; }
    bool isMarkedByPlainHit() const override { return true; }
    void OnAddedToSlot(Slot& slot) override;
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& kind) const override {
        return kind.chipType == ChipType::BurriedElement;
    }
    void AddToGoalsAtStart(Match3Goals& goals) override;
};

}  // namespace QzMatch3
