#pragma once
#include "engine/ui/Action.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Touches.h"

namespace engine {

/// A value between two ends, shown by how far the object `fill` reaches and where the object `handle` stands (children
/// "Fill" and "Handle"). A progress bar is one that does not react.
class Slider : public Component, public TouchHandler, public DragHandler, public Arranged {
    FIELDS(Slider, Component, value, minValue, maxValue, wholeNumbers, interactable, fill, handle, onChange, Set)
public:
    float value = 0, minValue = 0, maxValue = 1;
    bool wholeNumbers = false;
    bool interactable = true;
    Ref<Object> fill, handle;
    Action<float> onChange;

    /// Kept between the ends; handlers hear of a change.
    void Set(float value);
    float Part() const;  // of the way from one end to the other

    bool Arrange() override;
    void OnTouchDown(const Touch& touch) override { Follow(touch); }
    void OnDrag(const Touch& touch) override { Follow(touch); }

private:
    void Follow(const Touch& touch);
    float shown_ = -1;
};

}  // namespace engine
