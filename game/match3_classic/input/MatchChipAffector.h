#pragma once
#include "game/match3_classic/input/ChipAffectorBase.h"
#include "game/match3_classic/model/Chip.h"

namespace QzMatch3 {

/// A match: the moved chip slides in, bolts run from it to the others and on to the blockers beside them, and all of
/// them swell and shiver. It locks nothing. Init sees the board as it will be; a swap may be taken back after it.
class MatchChipAffector : public ChipAffectorBase {
public:
    struct InitArguments {
        bool cameFromPositionSet = false;  // a swap makes it
        IntVector2 cameFromPosition;
        engine::Ref<Chip> otherChipToMove;  // the other way, when it has no match of its own
        Match3Game* game = nullptr;
        Slot* originSlot = nullptr;
        bool isCreatingPowerup = false;
        Slots matchingSlots;
        Slots ignoreSlots;  // are no blockers beside it

        bool ShouldIgnore(const Slot* slot) const {
            return std::find(ignoreSlots.begin(), ignoreSlots.end(), slot) != ignoreSlots.end();
        }
    };

    void Init(InitArguments initArguments);
    void Update(float deltaTime) override;
    void GiveLightingBoltsTo(Bolts& destinationBolts) override;
    void AddToInputAffectorExport(InputAffectorExport& inputAffector) override;
    void Clear() override;

private:
    void AddBolts();
    void UpdateMoveBehaviour(float part);
    void ShowBolts(bool show);
    void PlaceBolts();
    void SetBrightness(float brightness);
    void ApplyShake(Slot& slot, engine::Vec2 way) const;
    /// The slot in which the chip lies that will match there.
    Slot& HolderOf(Slot& slot) const;

    InitArguments arguments_;
    engine::Ref<Chip> movedChip_;
    std::vector<engine::Ref<Chip>> litChips_;
    float duration_ = 0, angle_ = 0;
};

}  // namespace QzMatch3
