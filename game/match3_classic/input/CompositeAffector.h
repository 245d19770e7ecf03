#pragma once
#include <deque>

#include "game/match3_classic/input/ChipAffectorBase.h"
#include "game/match3_classic/input/PlayerInput.h"

namespace QzMatch3 {

class Island;

/// Shows what a tap or a swap will do, put together from the chip affectors that concern its pieces.
class CompositeAffector : public PlayerInput::AffectorBase {
public:
    /// A slot whose chip acts, on the board as the move will leave it.
    struct SwipedSlot {
        Slot* slot = nullptr;
        IntVector2 cameFromPosition;
        engine::Ref<Chip> otherChipToMove;  // the opposite way, without a match of its own
        Slots matchingSlots;
        bool isCreatingPowerup = false;
        Slot* mixSlot = nullptr;  // of the other powerup, or of the colour for a disco ball
        PlayerInput::MixClass mixClass;
        bool isDiscoCombine = false;  // with a colour

        bool isMix() const { return mixSlot; }
        bool isMatching() const { return matchingSlots.size() > 1; }
        ChipType chipType() const;
        bool isPowerup() const { return IsPowerup(chipType()); }

        void SetMix(Slot& with);
        void SetMatch(const Island* island);
        void SetOtherChipMatch(const Slot* otherSlot, const Island* otherIsland);
    };
    struct InitArguments {
        Match3Game* game = nullptr;
        std::deque<SwipedSlot> swipedSlots;

        SwipedSlot& AddSwipedSlot(Slot& slot) { return swipedSlots.emplace_back(SwipedSlot{.slot = &slot}); }
    };

    /// In place of the preview before.
    void Init(InitArguments arguments);

    bool canFinish() const override;
    bool wantsToEnd() const override;
    float minAffectorDuration() const override { return minAffectorDuration_; }
    void ReleaseLocks() override;
    void ApplyLocks() override;
    void Clear() override;
    void OnUpdate(const PlayerInput::AffectorUpdateParams& updateParams) override;
    void OnReleased() override;
    void AddToSwitchSlotArguments(SwitchSlotsArguments& arguments) override;

private:
    void AddPowerup(const SwipedSlot& swiped);
    void AddMix(const SwipedSlot& swiped);
    void AddMatch(const SwipedSlot& swiped);
    template <class T> T& Add(const char* logLine = nullptr);

    InitArguments initArguments_;
    std::vector<std::shared_ptr<ChipAffectorBase>> chipAffectors_;
    Slots ignoreSlots_;
    float minAffectorDuration_ = 0;
};

}  // namespace QzMatch3
