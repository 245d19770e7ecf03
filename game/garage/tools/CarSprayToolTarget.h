#pragma once
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Touches.h"
#include "game/shared/view/VisualStyleSet.h"

struct ParticleSystemHelper {
    static void SetEmmisionActive(const engine::Ref<engine::ParticleSystem>& ps, bool active);
    /// Also of those that hang below it, one on the other.
    static void SetEmmisionActiveRecursive(const engine::Ref<engine::ParticleSystem>& ps, bool active);
};

/// The nozzle on the screen, which goes with the finger. What takes the touches hangs below it and is larger than the
/// screen.
class CarSprayToolTarget : public engine::Component, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(CarSprayToolTarget, engine::Component, sprayParticleSystem, widgetsToHide, notPressedStyle, pressedStyle)
public:
    struct DragState {
        bool isDragging = false;
        engine::Vec2 lastScreenPosition{0};
    };
    engine::Ref<engine::ParticleSystem> sprayParticleSystem;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet notPressedStyle, pressedStyle;
    DragState dragState;

    void Init(std::function<void(engine::Vec2)> onDragged);

    void OnPress(const engine::Touch& touch);
    void OnRelease(const engine::Touch& touch);

    void OnTouchDown(const engine::Touch& touch) override { OnPress(touch); }
    void OnTouchUp(const engine::Touch& touch) override { OnRelease(touch); }
    void OnDragBegin(const engine::Touch& touch) override { OnPress(touch); }
    /// Goes on when another finger was lifted.
    void OnDrag(const engine::Touch& touch) override {
        dragState.isDragging ? SetPosition(touch.position) : OnPress(touch);
    }
    void OnDragEnd(const engine::Touch& touch) override { OnRelease(touch); }
    void OnDisable() override { SetSpraying(false); }  // nobody tells a hidden one that the finger is lifted

private:
    void SetSpraying(bool isDown);
    void SetPosition(engine::Vec2 windowPosition);

    std::function<void(engine::Vec2)> onDrag;
};
