#pragma once
#include <list>

#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/SlotComponent.h"
#include "game/match3_classic/model/WobbleAnimation.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;
class Slot;

class BurriedElements;

/// One thing that lies buried where the level has put it.
class BurriedElementPiece {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, colorWhenBurried, colorWhenDugOut)
        engine::Color colorWhenBurried, colorWhenDugOut;
    };
    static const Settings& settings();
    /// It has a cover that is still to be worn down.
    static bool IsSlotBlocking(const Slot* slot);

    BurriedElementPiece(Match3Game& game, BurriedElements& owner, const LevelDefinition::BurriedElement& definition);
    const LevelDefinition::BurriedElement elementDefinition;
    TransformBehaviour transform;

    bool ContainsPosition(IntVector2 position) const { return elementDefinition.ContainsPosition(position); }
    bool IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const;
    void Wobble(const WobbleAnimation::Settings& settings);  // unless it does already

    // These two dig it out when nothing covers it any more, and that is the end of it.
    void Update(float deltaTime);
    void OnSlateDestroyed(Slot* slot, const SlotDestroyParams* params);

private:
    bool isCovered() const;
    void RemoveFromElements();

    Match3Game& game_;
    BurriedElements& burriedElements_;
    WobbleAnimation wobbleAnimation_;
};

/// What lies buried in the board until nothing covers it any more; then it is dug out and counts for its goal.
class BurriedElements {
public:
    void Init(Match3Game& game, const LevelDefinition& level, const LevelDefinition::ConveyorBelts& belts);
    void Update(float deltaTime);
    /// A slate has gone: it is dug out in the same step.
    void OnSlateDestroyed(Slot& slot, const SlotDestroyParams& params);
    void Remove(const BurriedElementPiece& piece);

    const std::list<BurriedElementPiece>& elementPieces() const { return elementPieces_; }  // still buried
    bool ContainsPosition(IntVector2 position) const;
    bool IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const;
    void AddToGoalsAtStart(Match3Goals& goals) const;
    void WobbleAll();

private:
    std::list<BurriedElementPiece> elementPieces_;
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
