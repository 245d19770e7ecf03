#pragma once
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

/// Moves the chips of two slots; only what is seen.
class SwapChipsAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, duration, moveCurve, brightness)
        float duration = 0;
        engine::Curve moveCurve;
        float brightness = 2;
    };
    struct SwapChipsParams {
        Slot *slot1, *slot2;
        bool switchSlots = false;        // into each other's place, not back to their own
        bool moveToSpecificPos = false;  // or to these
        IntVector2 positionToMoveSlot1, positionToMoveSlot2;
        std::function<void()> onComplete;

        void CallOnComplete() const {
            if (onComplete) onComplete();
        }
    };
    explicit SwapChipsAction(SwapChipsParams params);

private:
    Routine Play() override;
    static void SetBrightness(const Slot& slot, float brightness);
    SwapChipsParams chipParams_;
};

/// A move: two neighbours change places, and what comes of it happens. When nothing does, they go back.
class SwapToMatchAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, slot1LightIntensity, slot2LightIntensity)
        float slot1LightIntensity = 2, slot2LightIntensity = 1;
    };
    struct SwapActionProperties {
        Slot *slot1, *slot2;  // the first is dragged onto the second
        bool isInstant = false;
        Bolts bolts;
        SwitchSlotsArguments switchSlotsArgument;
    };
    /// The two chips of a swap, sorted by what they are.
    struct PowerupList {
        std::vector<engine::Ref<Chip>> powerupList, coloredChips;

        void Add(Chip* chip);
        const engine::Ref<Chip>& FirstPowerup() const { return powerupList.front(); }
        ItemColor mixingColor() const { return coloredChips.front()->itemColor; }
        int CountChipType(ChipType type) const;
        int CountChipTypes(ChipType type1, ChipType type2) const { return CountChipType(type1) + CountChipType(type2); }
        engine::Ref<Chip> PowerupOfType(ChipType type) const;
        engine::Ref<Chip> OtherPowerup(ChipType type) const;

        bool isMixingPowerups() const { return powerupList.size() > 1; }
        bool isMixingDiscoBallWithColorElement() const;
        bool isContainingSingleActivateablePowerup() const;
        bool isActivatingPowerup() const;
    };
    explicit SwapToMatchAction(SwapActionProperties properties);

private:
    Routine Play() override;
    Routine Exchange(const PowerupList& powerups);
    Routine Mix(const PowerupList& powerups);
    void StartMix(const PowerupList& powerups, bool isHavingCarpet);
    void SetOff(const PowerupList& powerups);
    /// Shows the chips on their way, and ends when they are there.
    Routine Show(SwapChipsAction::SwapChipsParams params);

    SwapActionProperties swapProperties_;
    Slot &slot1, &slot2;
    Match3Game& game;
    const std::shared_ptr<SwapParams> swapParams_;
    Lock& slotLock_;
};

/// A swap that the rules refuse: the chip leans towards the other slot and comes back.
class ShowSwapNotPossibleAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, duration, moveDistance, moveCurve, moveOutCurve, brightness)
        float duration = 0, moveDistance = 0;  // there, and as long back
        engine::Curve moveCurve, moveOutCurve;
        float brightness = 2;
    };
    struct SwapChipsParams {
        Slot* slot1;
        IntVector2 positionToMoveSlot1;
        bool wobble = false;  // what stands there
    };
    explicit ShowSwapNotPossibleAction(const SwapChipsParams& params);

private:
    Routine Play() override;
    const SwapChipsParams chipParams_;
};

}  // namespace QzMatch3
