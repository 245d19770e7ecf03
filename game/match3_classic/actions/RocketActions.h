#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// Half a rocket: it flies from its slot over the edge of the board and destroys what it passes.
class FlyRocketPieceAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, speedRange, accelerationTime, velocityChangeCurve, lightIntensityRange,
               maxLightDistance, scaleMin, scaleMax, initialDelay, additionalTimeToKeepLock, slotsOutside,
               shockWaveOffset, timeAheadDestroy, useCameraShake, cameraShake)
        QzMath::FloatRange speedRange{7, 22};  // slots a second
        float accelerationTime = 0.45f;
        engine::Curve velocityChangeCurve = engine::Ease::InQuad;
        QzMath::FloatRange lightIntensityRange{1.5f, 0.75f};
        float maxLightDistance = 6;
        engine::Vec2 scaleMin{1, 1}, scaleMax{1, 1.25f};  // across and along, at the lowest and the highest speed
        float initialDelay = 0.05f;
        float additionalTimeToKeepLock = 0.12f;  // before something falls into a slot that was hit
        int slotsOutside = 5;                    // beyond the board until it is gone
        float shockWaveOffset = 0.02f;           // for what stands beside its way
        float timeAheadDestroy = 0.02f;
        bool useCameraShake = false;
        Match3Settings::CameraShakeSettings cameraShake;
    };
    struct Params {
        IntVector2 position, direction;
        bool ignoreOriginSlot = false;  // the other half hits it
        bool canUseScale = false;
        bool isHavingCarpet = false;
        bool usePowerUp = false;  // something else is seen instead
    };
    FlyRocketPieceAction(Match3Game& game, const Params& params);

    const Slots& GetPathSlots() const { return pathSlots; }

private:
    Routine Play() override;
    void OnUpdate(float deltaTime) override;
    /// Destroys what it has come to. False when something has stopped it.
    bool Sweep(engine::Vec2 ahead, SlotDestroyParams& hit);
    void ApplyDisplaceAfterDestroy(const Slot& slot) const;

    struct LockedSlot {
        Slot* slot;
        float timeLocked;
    };
    Match3Game& game;
    Params params;
    Slots pathSlots;
    size_t next = 0;  // on the path
    Lock& prelock;
    Lock& individualLock;
    std::vector<LockedSlot> lockedSlots;
};

/// One rocket: two halves that fly apart along a line.
class FlyLineRocketAction : public BoardAction {
public:
    FlyLineRocketAction(Match3Game& game, const LineRocketParams& params);

private:
    Routine Play() override;
    Match3Game& game;
    engine::Ref<Chip> bombChip;
    std::vector<engine::Ref<FlyRocketPieceAction>> pieceActions;
};

/// Rockets in several rows and columns, those further out a little later.
class FlyCrossRocketAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delayBetweenRowsAndColumns, delayForDistance)
        float delayBetweenRowsAndColumns = 0.3f, delayForDistance = 0.05f;
    };
    struct FlyParams {
        IntVector2 originPosition;
        int rows = 1, columns = 1;
        bool useDelayBetweenRowsAndColumns = false;
        bool isHavingCarpet = false;
        std::vector<engine::Ref<Chip>> bombChips;
        bool usePowerUp = false;
    };
    FlyCrossRocketAction(Match3Game& game, const FlyParams& params);

private:
    struct FlyDescriptor {
        float delay;
        engine::Ref<FlyRocketPieceAction> action;
    };
    Routine Play() override;
    void AddFlyDescriptorPair(IntVector2 position, IntVector2 direction, float delay, const FlyParams& params);

    Match3Game& game;
    Lock& globalLock;
    std::vector<FlyDescriptor> flyDescriptors;  // the earliest first
};

}  // namespace QzMatch3
