#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// Half a rocket: it flies from its slot over the edge of the board and destroys what it passes. A preview's bolts
/// shrink before it.
class FlyRocketPieceAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, speedRange, accelerationTime, velocityChangeCurve, timeScale,
               lightIntensityRange, maxLightDistance, lightDuration, scaleMin, scaleMax, initialDisplace, initialDelay,
               additionalTimeToKeepLock, keepParticlesFor, slotsOutside, shockWaveOffset, timeAheadDestroy,
               putBoltOnLastSlot, boltDelay, keepBaltsDistance, minBoltDuration, useCameraShake, cameraShake)
        QzMath::FloatRange speedRange;        // slots a second
        QzMath::FloatRange accelerationTime;  // of the flight, from the lowest speed to the highest
        engine::Curve velocityChangeCurve;
        float timeScale = 1;
        QzMath::FloatRange lightIntensityRange{1.5f, 0.75f};
        float maxLightDistance = 6, lightDuration = 1;
        engine::Vec2 scaleMin{1, 1}, scaleMax{1, 1};  // at the lowest and the highest speed
        float initialDisplace = 0, initialDelay = 0;
        float additionalTimeToKeepLock = 0;  // before something falls into a slot that was hit
        float keepParticlesFor = 2;
        int slotsOutside = 5;           // beyond the board until it is gone
        float shockWaveOffset = 0.02f;  // for what stands beside its way
        float timeAheadDestroy = 0;
        bool putBoltOnLastSlot = false;  // without a preview it makes one, and waits boltDelay
        bool keepBaltsDistance = false;  // bolts stay as they are
        float boltDelay = 0, minBoltDuration = 0;
        bool useCameraShake = false;
        Match3Settings::CameraShakeSettings cameraShake;
    };
    struct Params {
        IntVector2 position, direction;
        bool prelock = false;           // its whole way is closed from the start
        bool isInstant = false;         // it flies within one step
        bool ignoreOriginSlot = false;  // the other half hits it
        bool canUseScale = false;
        bool isHavingCarpet = false;
        InputAffectorExport* affectorExport = nullptr;  // during the call
        bool usePowerUp = false;                        // something else is seen instead
    };
    FlyRocketPieceAction(Match3Game& game, const Params& params);

private:
    struct AffectedSlot {
        Slot* slot;
        engine::Ref<LightingBolt> bolt;
    };
    struct LockedSlot {
        Slot* slot;
        float timeLocked;
    };
    Routine Play() override;
    void OnUpdate(float deltaTime) override;
    /// Destroys what it has come to. False when something has stopped it.
    bool Sweep(engine::Vec2 ahead, SlotDestroyParams& hit);
    void ApplyDisplaceAfterDestroy(const Slot& slot) const;
    /// False when nothing was held any more.
    bool UpdateLockedSlots();
    void ClearAffectedSlots();

    Match3Game& game;
    Params initParams;
    std::vector<AffectedSlot> affectedSlots;  // along its way
    size_t next = 0;                          // of them
    bool createdBolt = false;
    Lock& prelock;
    Lock& individualLock;
    std::vector<LockedSlot> lockedSlotsList;
};

/// One rocket: two halves that fly apart along a line.
class FlyLineRocketAction : public BoardAction {
public:
    struct Params {
        engine::Ref<Chip> bombChip;
        IntVector2 position;
        ChipType rocketType = ChipType::HorizontalRocket;
        bool prelock = false, canUseScale = false, isHavingCarpet = false;
        bool isInstant = false;
        std::shared_ptr<SwapParams> swapParams;
    };
    FlyLineRocketAction(Match3Game& game, const Params& params);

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
        bool prelockAll = true;  // every line is closed from the start
        bool useDelayBetweenRowsAndColumns = false;
        bool isHavingCarpet = false;
        std::vector<engine::Ref<Chip>> bombChips;
        std::shared_ptr<InputAffectorExport> affectorExport;  // its bolts are taken over
        bool usePowerUp = false;
    };
    FlyCrossRocketAction(Match3Game& game, const FlyParams& params);

private:
    struct FlyDescriptor {
        IntVector2 position, direction;
        float delay;
        bool ignoreOriginSlot;
        engine::Ref<FlyRocketPieceAction> action;
    };
    Routine Play() override;
    void AddFlyDescriptorPair(IntVector2 position, IntVector2 direction, float delay, const FlyParams& params);
    engine::Ref<FlyRocketPieceAction> CreateFlyPieceAction(const FlyDescriptor& descriptor, const FlyParams& params);

    Match3Game& game;
    Lock& globalLock;
    InputAffectorExport affectorExport;
    std::vector<FlyDescriptor> flyDescriptors;  // the earliest first
};

}  // namespace QzMatch3
