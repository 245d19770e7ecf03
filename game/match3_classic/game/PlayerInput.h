#pragma once
#include "engine/ui/Touches.h"
#include "game/match3_classic/game/ClassicBoardView.h"

namespace QzMatch3 {

/// The player's finger on a classic board: a drag swaps the piece with its neighbour, a tap sets a powerup off. It stands
/// on a collider over the board.
class PlayerInput : public engine::Component, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(PlayerInput, engine::Component, view, sizeToSwitch, angleToSwitch)
public:
    engine::Ref<ClassicBoardView> view;
    float sizeToSwitch = 0.5f;     // of a slot, before a drag counts
    float angleToSwitch = 0.85f;   // how straight it has to be: the cosine of its angle

    void Awake() override { if (!view) view = GetInParents<ClassicBoardView>(); }
    void OnTouchDown(const engine::Touch& touch) override;
    void OnTouchUp(const engine::Touch& touch) override { Release(); }
    void OnTap(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;
    void OnDragEnd(const engine::Touch& touch) override { Release(); }

private:
    Match3Game* Game() const;
    engine::Vec2 PlaceOf(const engine::Touch& touch) const;
    void Release();

    Slot* firstHitSlot_ = nullptr;
    engine::Vec2 pressed_{0};
    std::optional<Lock> mainLock_;
};

}  // namespace QzMatch3
