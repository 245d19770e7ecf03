#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// What a disco ball goes off with.
struct DiscoParams {
    engine::Ref<Chip> originBomb, otherBomb;
    ChipType bombType = ChipType::Unknown;  // that the chips become
    bool isHavingCarpet = false;
    bool isInstant = false;  // a preview has shown it
    Bolts bolts;             // of that preview
    float affectorDuration = 0;
    bool hasBolts() const { return !bolts.empty(); }

    /// Chooses the slots that have the colour now.
    void InitWithItemColor(Slot& origin, ItemColor color, bool replace);
    Slot* originSlot = nullptr;
    ItemColor itemColor = ItemColor::Red;
    bool replaceWithBombs = false;
    Slots affectedSlotsList;
};

/// A disco ball takes every chip of a colour; no new chips come meanwhile.
class DiscoBlastAction : public BoardAction {
protected:
    DiscoBlastAction(DiscoParams params, Flags held);
    /// Answers the hit, when all have had it.
    SlotDestroyParams DestroyAll(bool isHavingCarpet);
    void RemoveBall();

    Match3Game& game;
    DiscoParams discoParams;
    const Slots& affectedSlotsList = discoParams.affectedSlotsList;
};

/// The ball was swapped: the chips shake, one after the other or, after a preview, all at once, and go together. Beside
/// another powerup it turns them into such powerups first.
class DiscoBallDestroyAction : public DiscoBlastAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, amplitudeRange, angleSpeed, delayBetweenAffectedSlots, initialShakeTime,
               shakeTimeForSlot, minTotalDuration, touchSlotLightIntensity, shockWaveOffset, useCameraShake,
               cameraShake)
        QzMath::FloatRange amplitudeRange;
        float angleSpeed = 0;
        float delayBetweenAffectedSlots = 0.2f, initialShakeTime = 0.5f, shakeTimeForSlot = 0.5f, minTotalDuration = 2;
        float touchSlotLightIntensity = 0.6f;
        float shockWaveOffset = 0.2f;
        bool useCameraShake = false;
        Match3Settings::CameraShakeSettings cameraShake;
    };
    explicit DiscoBallDestroyAction(DiscoParams params);

private:
    Routine Play() override;
    float Duration() const;
    Routine ShakeSlot(Slot& slot, float delay, float duration);
    Routine ShakeChip(engine::Ref<Chip> chip, engine::Vec2 direction, float duration);
    void Replace(Slot& slot);

    SlotComponentLock slotComponentLock;  // no other effect takes the chips meanwhile
};

/// The ball was hit: its bolts show the colour for a second.
class DiscoBallDestroyInstantAction : public DiscoBlastAction {
public:
    explicit DiscoBallDestroyInstantAction(DiscoParams params);

private:
    Routine Play() override;
};

}  // namespace QzMatch3
