#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// A match becomes a powerup: its chips fly together, and the powerup pops up where they meet.
class CreatePowerupAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, useParticles, chipStartScale, chipEndScale, chipStartAlpha, chipEndAlpha,
               durationForChip, positionCurve, lightIntensity, lightDuration, goalDelay, skipScale, delayForPowerup,
               durationForPowerup, powerupCurve, startScale, startAlpha, lightRadius, powerupLigtIntensity,
               additionalKeepLock, holdGravityDuration)
        bool useParticles = false;
        float chipStartScale = 0, chipEndScale = 0, chipStartAlpha = 0, chipEndAlpha = 0, durationForChip = 0;
        engine::Curve positionCurve;
        float lightIntensity = 0.4f, lightDuration = 1;
        float goalDelay = 0.1f;  // between the chips that go on to a goal
        bool skipScale = false;
        float delayForPowerup = 0, durationForPowerup = 0;
        engine::Curve powerupCurve;
        float startScale = 2, startAlpha = 0.5f;
        int lightRadius = 1;
        float powerupLigtIntensity = 1;
        float additionalKeepLock = 0.3f;   // of the powerup's slot
        float holdGravityDuration = 0.4f;  // of the slots from which the chips came
    };
    struct CreateParams {
        IntVector2 positionWherePowerupWillBeCreated;
        ChipType powerupToCreate = ChipType::Unknown;
        int addCoins = 0;  // that it carries
    };
    CreatePowerupAction(Match3Game& game, CreateParams params);

    /// Before it starts. The bolt's end goes with the chip.
    void AddChip(engine::Ref<Chip> chip, engine::Ref<LightingBolt> bolt);
    /// The sound and the pulse of a powerup that is made.
    static void Announce(Match3Game& game, ChipType powerup);

private:
    struct ChipToMoveDescriptor {
        engine::Ref<Chip> chip;
        engine::Ref<LightingBolt> bolt;
    };
    Routine Play() override;
    Routine Appear();
    Routine FlyChip(ChipToMoveDescriptor moved, int index);

    Match3Game& game;
    const CreateParams createParams;
    Slot& slot;
    std::vector<ChipToMoveDescriptor> chipsToMove;
    Lock& slotLock;
    Lock& powerupCreateLock;
};

}  // namespace QzMatch3
