#pragma once
#include "engine/ui/Touches.h"
#include "game/match3_classic/input/CompositeAffector.h"
#include "game/match3_classic/views/ClassicBoardView.h"

namespace QzMatch3 {

/// The player's finger on a classic board: a tap sets a powerup off, a drag swaps the piece with its neighbour. What
/// the move will do is shown while the finger is down, and one press makes one move at most. It stands on a collider
/// over the board, below the board's view.
class PlayerInput : public engine::Component, public engine::TouchHandler {
    FIELDS(PlayerInput, engine::Component, view, sizeToSwitch, angleToSwitch)
public:
    engine::Ref<ClassicBoardView> view;
    float sizeToSwitch = 0.5f;    // of a slot, before a drag counts
    float angleToSwitch = 0.85f;  // how straight it has to be: the cosine of its angle

    void Awake() override;
    void OnTouchDown(const engine::Touch& touch) override;
    void DoUpdate(float deltaTime);
    void OnDisable() override { Cancel(); }

private:
    enum class State { Touch, TapActivated, SwapActivated };
    struct MouseParams {
        State state = State::Touch;
        int touchId = 0;
        bool isReleased = false;
        engine::Vec2 mouseDownPosition{0};
        Slot *firstHitSlot = nullptr, *slotToSwitchWith = nullptr;
    };
    Match3Game* Game() const;
    engine::Vec2 LocalMatch3Pos() const;
    void TryActivateTap(Match3Game& game);
    void TrySwitchSlots(Match3Game& game);
    bool IsSwapAccepted(Match3Game& game, Slot& second);
    void HandOver(Match3Game& game);
    void Cancel();

    MouseParams mouseParams_;
    CompositeAffector compositeAffector_;
    std::unique_ptr<FindMatches> findMatches_;  // for trials
    Lock mainLock_{Flag::isDestroySuspended | Flag::isSlotGravitySuspended | Flag::isChipGravitySuspended |
                   Flag::isChipGeneratorSuspended | Flag::isSlotMatchingSuspended |
                   Flag::isAvailableForSeekingMissileSuspended | Flag::isAvailableForDiscoBombSuspended |
                   Flag::isAttachGrowingElementSuspended};
};

}  // namespace QzMatch3
