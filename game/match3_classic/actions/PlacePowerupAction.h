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

/// A powerup comes out of a hat and flies to the slot where it is put.
class AnimateCarryPiece : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, travelDuration, travelCurve, startScale, scaleUpScale, scaleUpDuration,
               scaleUpCurve, bombDuration, bombCurve, distanceWithMagicHat)
        float travelDuration = 0.5f;
        engine::Curve travelCurve = engine::Ease::InOutSine;
        float startScale = 0.5f, scaleUpScale = 1.3f, scaleUpDuration = 0.35f;
        engine::Curve scaleUpCurve = engine::Ease::OutBack;
        float bombDuration = 0.35f;
        engine::Curve bombCurve = engine::Ease::OutQuad;
        float distanceWithMagicHat = 0.9f;
    };
    AnimateCarryPiece(Match3Game& game, ChipType chipType, IntVector2 originPosition, Slot& destinationSlot);

private:
    Routine Play() override;
    Match3Game& game;
    ChipType chipType;
    IntVector2 originPosition;
    Slot& destinationSlot;
};

}  // namespace QzMatch3
