#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// Destroys the slots around a centre, ring after ring.
class BlastAction : public BoardAction {
public:
    const Slots& GetAffectedSlots() const { return allAffectedSlots; }

protected:
    explicit BlastAction(Match3Game& game) : game(game) {}
    void AddCircle(const Slots& slots);
    /// Closes all that will be hit; call it once the circles are there.
    void LockAll();
    Routine Destroy(SlotDestroyParams params, float delay, QzMath::FloatRange light, float maxLightDistance,
                    bool isFirstEmpty);

    Match3Game& game;
    std::vector<Slots> circles;
    Slots allAffectedSlots;
    bool isHavingCarpet = false;
};

class ExplosionAction : public BlastAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delay, lightIntensityRange, maxLightDistance, shockWaveOffset,
               shockWaveOffsetR1, useCameraShake)
        float delay = 0.1f;
        QzMath::FloatRange lightIntensityRange{1.5f, 1};
        float maxLightDistance = 3;
        float shockWaveOffset = 0.02f, shockWaveOffsetR1 = 0.01f;
        bool useCameraShake = true;
    };
    ExplosionAction(Match3Game& game, ExplosionSettings explosion);

private:
    Routine Play() override;
    ExplosionSettings explosion;
};

/// A plus: the centre and the slots straight beside it.
class CrossExplosionAction : public BlastAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delay, lightIntensityRange, maxLightDistance, lockReleaseDelay,
               shockWaveOffset)
        float delay = 0.1f;
        QzMath::FloatRange lightIntensityRange{1.5f, 1};
        float maxLightDistance = 3;
        float lockReleaseDelay = 0;
        float shockWaveOffset = 0.05f;
    };
    CrossExplosionAction(Match3Game& game, IntVector2 centre, int radius, bool isHavingCarpet);

private:
    Routine Play() override;
    IntVector2 centre;
    int radius;
};

}  // namespace QzMatch3
