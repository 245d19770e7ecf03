#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// A match becomes a powerup: its chips fly together, and the powerup pops up where they meet.
class CreatePowerupAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, chipStartScale, chipEndScale, chipStartAlpha, chipEndAlpha, durationForChip,
               positionCurve, lightIntensity, lightDuration, goalDelay, skipScale, delayForPowerup, durationForPowerup,
               powerupCurve, startScale, startAlpha, lightRadius, powerupLigtIntensity, additionalKeepLock,
               holdGravityDuration)
        float chipStartScale = 1, chipEndScale = 0.6f, chipStartAlpha = 1, chipEndAlpha = 0.8f, durationForChip = 0.2f;
        engine::Curve positionCurve = engine::Ease::InBack;
        float lightIntensity = 0.4f, lightDuration = 1;
        float goalDelay = 0.1f;  // between the chips that go on to a goal
        bool skipScale = false;
        float delayForPowerup = 0.14f, durationForPowerup = 0.25f;
        engine::Curve powerupCurve = engine::Ease::OutBack;
        float startScale = 0.3f, startAlpha = 0.5f;
        int lightRadius = 1;
        float powerupLigtIntensity = 1;
        float additionalKeepLock = 0.1f;    // of the powerup's slot
        float holdGravityDuration = 0.25f;  // of the slots from which the chips came
    };
    CreatePowerupAction(Match3Game& game, Slot& slot, ChipType powerupToCreate, std::vector<engine::Ref<Chip>> chips,
                        int addCoins = 0);

private:
    Routine Play() override;
    Routine Appear();
    Routine FlyChip(engine::Ref<Chip> chip, int index);

    Match3Game& game;
    Slot& slot;
    ChipType powerupToCreate;
    std::vector<engine::Ref<Chip>> chipsToMove;
    int addCoins;
    Lock& slotLock;
    Lock& powerupCreateLock;
};

}  // namespace QzMatch3
