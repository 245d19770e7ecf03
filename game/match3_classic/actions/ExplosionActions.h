#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// Destroys the slots around a centre, ring after ring.
class BlastAction : public BoardTimeAction {
public:
    struct RingSettings {
        FIELDS(RingSettings, engine::Record, delay, lightIntensityRange, maxLightDistance)
        float delay = 0.1f;
        QzMath::FloatRange lightIntensityRange{1.5f, 1};
        float maxLightDistance = 3;

        float LightOf(int ring) const {
            return lightIntensityRange.Lerp(maxLightDistance > 0 ? float(ring) / maxLightDistance : 0);
        }
    };

    // --- the game itself calls none of these ---
    const Slots& GetAffectedSlots() const { return allAffectedSlots; }

protected:
    struct CircleList {
        int radius;
        Slots slotList;
    };
    BlastAction(Match3Game& game, bool isHavingCarpet) : BoardTimeAction(game), isHavingCarpet(isHavingCarpet) {}
    /// Closes them until the blast is over.
    void AddCircle(const Slots& slots);

    std::vector<CircleList> circles;  // from the centre outwards
    bool isHavingCarpet;

private:
    Slots allAffectedSlots;
    Lock& globalSlotLock = lockContainer.NewLock(isAvailableForDiscoBombSuspended | isSlotGravitySuspended |
                                                 isChipGeneratorSuspended | isAboutToBeDestroyed);
};

class ExplosionAction : public BlastAction {
public:
    struct Settings : RingSettings {
        FIELDS(Settings, RingSettings, lightDuration, shockWaveOffset, shockWaveOffsetR1, useSecondaryDelay,
               secondaryDelay, useCameraShake)
        float lightDuration = 1;
        float shockWaveOffset = 0.02f, shockWaveOffsetR1 = 0.01f;
        bool useSecondaryDelay = false;  // after the rings around the centre
        float secondaryDelay = 0;
        bool useCameraShake = false;
    };
    struct ExplosionSettings {
        engine::Ref<Chip> bombChip;
        IntVector2 position;
        int radius = 0;  // rings, the centre counted
        bool isHavingCarpet = false;
        bool isUsingBombAreaOfEffect = false;  // a diamond, not a square
    };
    ExplosionAction(Match3Game& game, ExplosionSettings explosion);

    /// Its first update is two at once, so that the second ring follows sooner than the others.
    void OnUpdate(float deltaTime) override;

private:
    Routine Play() override;
    ExplosionSettings explosion;
    bool hasBegun = false;
};

/// A plus: the centre and the slots straight beside it.
class CrossExplosionAction : public BlastAction {
public:
    struct Settings : RingSettings {
        FIELDS(Settings, RingSettings, lockReleaseDelay, shockWaveOffset)
        float lockReleaseDelay = 0;
        float shockWaveOffset = 0.05f;
    };
    struct Parameters {
        int radius = 1;
        IntVector2 startPosition;
        engine::Ref<Chip> bombChip;
        bool isHavingCarpet = false;
        bool explode = false;  // it throws chips away
    };
    CrossExplosionAction(Match3Game& game, Parameters parameters);

private:
    Routine Play() override;
    Parameters parameters;
};

}  // namespace QzMatch3
