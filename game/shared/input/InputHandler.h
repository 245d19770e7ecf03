#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/ui/Touches.h"

/// Follows every finger that comes down on its object, and reports taps: short touches that stay where they were.
class InputHandler : public engine::Component, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(InputHandler, engine::Component, minDistance, minTime, minFrames)

    using OnClickDelegate = engine::Event<engine::Vec2>;  // where the finger was lifted
    struct PointerData {
        int pointerId = 0;
        engine::Vec2 position{0};
        bool isDown = false;
        int64_t downFrame = 0;
        engine::Vec2 startPosition{0};
        float downTime = 0;
        bool isCancelled = false;  // lifted by the system: what it held stays where it was
    };

    int minDistance = 6;   // pixels that a tap may move
    float minTime = 0.3f;  // real seconds that it may take ...
    int minFrames = 3;     // ... or frames, when they are slow
    OnClickDelegate onClick;

    bool IsAnyDown() const { return FirstDownPointer(); }
    bool IsDown(int pointerId) const;
    engine::Vec2 Position(int pointerId) const;
    /// Null when no finger is down.
    const PointerData* FirstDownPointer() const;
    /// Takes every finger as lifted.
    void Clear();
    const PointerData* GetPointerData(int pointerId) const;

    void OnTouchDown(const engine::Touch& touch) override;
    void OnTouchUp(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override { GetOrCreatePointerData(touch.id).position = touch.position; }
    void OnDisable() override { Clear(); }  // nobody tells a hidden one that they are lifted

    // --- the game itself calls none of these ---
    int NumberOfPointersDown() const { return engine::Input::TouchCount(); }

private:
    PointerData& GetOrCreatePointerData(int pointerId);
    std::vector<PointerData> inputPointers_;  // in the order in which they first came
};
