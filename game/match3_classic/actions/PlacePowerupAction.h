#pragma once
#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// Puts a powerup in the place of a chip: boosters at the start, gifts, what hats throw.
class PlacePowerupAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delayBetweenPowerups, durationForPowerup, powerupCurve, startScale, startAlpha,
               normalizedTimeForParticles)
        float delayBetweenPowerups = 0.5f, durationForPowerup = 1;
        engine::Curve powerupCurve;
        float startScale = 2, startAlpha = 0;
        float normalizedTimeForParticles = 0;  // when they play a second time
    };
    struct Parameters {
        ChipType powerup = ChipType::Bomb;
        float initialDelay = 0;
        int addCoins = 0;
        Slot* slotWhereToPlacePowerup = nullptr;  // none: it looks for a good one
        bool internalAnimation = false;           // it shrinks into its place; otherwise it pops up as from a match
        std::function<void()> onComplete = {};    // also when there was no room
    };
    /// Each lets those of the slots through that qualify.
    struct ConstraintsFilter {
        static Slots GetSlotsThatCanBeReplacedWithPowerup(Slots slots);  // plain chips
        static Slots GetSwappableSlotsForDiscoBomb(Slots slots);
        static Slots GetTappableSlots(Slots slots);
        /// No placement is on its way there, and nothing that the level needs would be lost.
        static Slots GetNoPowerupPlacementSlots(Slots slots);
    };
    PlacePowerupAction(Match3Game& game, Parameters parameters);

    /// A plain chip's, where the powerup can be used at once; null when no slot will do.
    static Slot* GetSlotThatCanBeReplacedWithPowerup(Match3Game& game, ChipType powerup);
    static Settings& settings();

private:
    Routine Play() override;
    Routine GrowIn();
    Match3Game& game;
    Parameters parameters;
    Slot* slot;
};

}  // namespace QzMatch3
