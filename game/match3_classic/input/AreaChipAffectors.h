#pragma once
#include "game/match3_classic/input/AffectorSettings.h"
#include "game/match3_classic/input/ChipAffectorBase.h"

namespace QzMatch3 {

/// The area that a powerup will hit: bolts shoot out to its slots, a ripple runs through them, and nothing falls there.
class AreaChipAffector : public ChipAffectorBase {
public:
    void Update(float deltaTime) override;
    void Clear() override;

protected:
    virtual const AreaAffectorSettings& settings() const = 0;
    void Begin(Slot& origin);
    void Cover(Slot& slot);
    LightingBolt& AddCollapsedBolt(LightingBolt::Kind kind, Slot& to);

    Slot* originSlot = nullptr;

private:
    void ApplyShake(Slot& slot, engine::Vec2 startLocalPosition) const;
    Slots affectedSlots_;
    float affectorDuration_ = 0, angle_ = 0;
};

/// Of a bomb, two bombs or a missile. Its bolts end with it.
class BombChipAffector : public AreaChipAffector {
public:
    enum class PowerupType { Block, Bomb, Seeking };  // a square, or the shape of that powerup
    void Init(Slot& origin, Match3Game& game, int radius, bool doPlus, PowerupType powerupType);

private:
    const AreaAffectorSettings& settings() const override { return SeekingMissleAffector::settings(); }
};

/// Of a rocket, whose halves go on with its bolts.
class LineChipAffector : public AreaChipAffector {
public:
    void Init(Slot& origin, Match3Game& game, IntVector2 direction);
    void AddToInputAffectorExport(InputAffectorExport& to) override { ExportBolts(to, originSlot); }

private:
    const AreaAffectorSettings& settings() const override { return PowerLineAffector::settings(); }
};

/// Of rockets in the rows and columns around a slot. Each bolt starts where its rocket will.
class PowerCrossChipAffector : public AreaChipAffector {
public:
    void Init(Slot& origin, Match3Game& game, int radius);
    void AddToInputAffectorExport(InputAffectorExport& to) override { ExportBolts(to, originSlot); }

private:
    const AreaAffectorSettings& settings() const override { return PowerCrossAffector::settings(); }
    void AddBoltFrom(IntVector2 start, Slot& to);
    void AddSimpleBolts(Match3Game& game, int radius);
};

}  // namespace QzMatch3
