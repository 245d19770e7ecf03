#pragma once
#include "game/match3_classic/game/BoardShow.h"
#include "game/match3_classic/game/InputAffectorExport.h"
#include "game/match3_classic/input/ChipAffectorBase.h"
#include "game/match3_classic/model/BoardAction.h"
#include "game/match3_classic/model/LightSlotComponent.h"

namespace QzMatch3 {

/// What both previews of a disco ball do: its slots light up, a bolt sets out to each in turn and makes it shiver, the
/// partner draws near, and a saucer over the ball shows what is meant.
class DiscoAffectorBase : public ChipAffectorBase {
public:
    /// One for the whole area.
    class DistanceLight : public LightSlotComponent::PermanentLight {
    public:
        float intensityMult = 0;
        float GetCurrentIntensity(const LightSlotComponent& component) const override;
    };
    struct BoltSlot {
        float delay = 0;
        Slot* slot = nullptr;
        engine::Ref<LightingBolt> bolt;
        Bolts neighbourBolts;  // on to blockers
        bool shouldReplace = false, isReplaced = false;
        engine::Ref<BoardAction> action;  // that makes its powerup

        bool isNotReplaced() const { return !isReplaced; }
    };

    void Update(float deltaTime) override;
    void Clear() override;

protected:
    /// Locks the slots and aims a bolt at each, and at the partner last.
    void Begin(Slot& origin, Slot* other, const Slots& slots);
    void ShowSaucer(ChipType chipType, ItemColor itemColor);
    /// In every step from the one in which its bolt gets there.
    virtual void OnReached(BoltSlot& boltSlot) = 0;

    Slot *originSlot = nullptr, *otherSlot = nullptr;
    std::vector<BoltSlot> boltSlots;
    float time = 0;

private:
    void UpdateIntensity(float deltaTime);
    void UpdateCombine(float deltaTime);
    void Shake(Slot& slot, float deltaTime) const;

    const engine::Ref<DistanceLight> distanceLight_ = engine::Make<DistanceLight>();
    engine::Ref<FlyingPiece> saucerBehaviour_;
    float timeActive_ = 0, angle_ = 0;
};

/// A disco ball will take every chip of a colour.
class DiscoChipAffector : public DiscoAffectorBase {
public:
    /// That of the chip which it is swapped with.
    void Init(Slot& origin, Slot& other, Match3Game& game);
    /// Without a partner: the ball was hit.
    void Init(Slot& origin, Match3Game& game, const Slots& slots, ItemColor itemColor) {
        SetUp(origin, nullptr, slots, itemColor);
    }

private:
    void SetUp(Slot& origin, Slot* other, const Slots& slots, ItemColor itemColor);
    void OnReached(BoltSlot& boltSlot) override { SetActive(boltSlot.neighbourBolts, true); }
    static void SetActive(const Bolts& list, bool active);
};

/// A disco ball with another powerup. Once the finger is up, every chip that a bolt has reached turns into such a
/// powerup; the move waits for that and then sets them off.
class DiscoChipCombineWithPowerupAffector : public DiscoAffectorBase {
public:
    class ExecuteAction : public IAffectorExportAction {
    public:
        struct InitArguments {
            Slot *originSlot, *powerupSlot;
            Slots boltSlots;  // where the new powerups stand
        };
        explicit ExecuteAction(InitArguments initArguments) : initArguments_(std::move(initArguments)) {}
        void Execute() override;
        void OnCancel() override { Execute(); }  // the chips are turned already

    private:
        InitArguments initArguments_;
    };

    void Init(Slot& origin, Slot& powerupSlot, ChipType bombType, const Slots& slots);
    bool canFinish() const override;
    void OnReleased() override { timeOfRelease_ = time; }
    void AddToInputAffectorExport(InputAffectorExport& inputAffector) override;

private:
    void OnReached(BoltSlot& boltSlot) override;
    void ReplaceChipWithPowerup(BoltSlot& boltSlot) const;

    ChipType bombType_ = ChipType::Unknown;
    std::optional<float> timeOfRelease_;
};

}  // namespace QzMatch3
