#pragma once
#include "game/match3_classic/input/LightingBolt.h"
#include "game/match3_classic/model/Lock.h"

namespace QzMatch3 {

class InputAffectorExport;
class Match3Game;

/// Shows a part of what a move will do before it is made. It lives from its Init to its Clear.
class ChipAffectorBase {
public:
    virtual ~ChipAffectorBase() = default;

    /// The move need not wait for it any longer.
    virtual bool canFinish() const { return true; }
    /// Lifts its locks for a trial, and puts them back.
    void ReleaseLocks() { lockContainer.UnlockAllAndSaveToTemporaryList(); }
    void ApplyLocks() { lockContainer.LockTemporaryListAndClear(); }

    virtual void Update(float deltaTime) {}
    /// The finger is up: from now on the board may be changed.
    virtual void OnReleased() {}
    virtual void GiveLightingBoltsTo(Bolts& destinationBolts) {}
    virtual void AddToInputAffectorExport(InputAffectorExport& inputAffector) {}
    virtual void OnAfterDestroy() {}
    /// Frees its slots and removes the bolts that it still has.
    virtual void Clear();

protected:
    /// A new one of its own, from slot to slot.
    LightingBolt& AddBolt(LightingBolt::Kind kind, Slot& from, Slot& to);
    void ExportBolts(InputAffectorExport& inputAffector, Slot* originSlot);
    /// How much of a span has gone by; nothing ever does of one without length.
    static float Progress(float time, float span) { return span > 0 ? glm::clamp(time / span, 0.f, 1.f) : 0; }
    static engine::Vec2 Direction(engine::Vec2 way);  // none of a way that is none
    /// How far a ripple pushes what stands that way from its middle.
    static engine::Vec2 Ripple(engine::Vec2 way, float angle, float phaseOffsetMult, float amplitude);
    static void Calm(Slot& slot);

    LockContainer lockContainer;
    Lock& globalLock = lockContainer.NewLock(Flag::isSlotGravitySuspended | Flag::isChipGeneratorSuspended);
    Bolts bolts;
};

}  // namespace QzMatch3
