#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// A disco ball takes every chip of a colour: they shake one after the other and go together. Beside another powerup it
/// turns them into such powerups first.
class DiscoBallDestroyAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, amplitudeRange, angleSpeed, delayBetweenAffectedSlots, initialShakeTime,
               shakeTimeForSlot, minTotalDuration, touchSlotLightIntensity, shockWaveOffset, useCameraShake,
               cameraShake)
        QzMath::FloatRange amplitudeRange{0.03f, 0.05f};
        float angleSpeed = 0.7f;
        float delayBetweenAffectedSlots = 0.08f, initialShakeTime = 0.3f, shakeTimeForSlot = 0.4f,
              minTotalDuration = 0.9f;
        float touchSlotLightIntensity = 0.6f;
        float shockWaveOffset = 0.05f;
        bool useCameraShake = true;
        Match3Settings::CameraShakeSettings cameraShake;
    };
    DiscoBallDestroyAction(Match3Game& game, DiscoBallParams params);

private:
    Routine Play() override;
    Routine ShakeSlot(Slot& slot, float delay, float duration);
    Routine Shake(engine::Ref<Chip> chip, engine::Vec2 direction, float duration);
    void DestroyAll(bool isHavingCarpet);
    void Replace(Slot& slot);

    Match3Game& game;
    DiscoBallParams params;
    Slots affectedSlots;
    SlotComponentLock chipLock;  // no other effect takes the chips meanwhile
    std::vector<engine::Ref<LightingBolt>> bolts;
};

}  // namespace QzMatch3
