#pragma once
#include "engine/ui/Control.h"

namespace engine {

class ToggleGroup;

/// Something that is on or off. Shows the object `on` or the object `off` (children of these names, if there are any).
class Toggle : public Control {
    FIELDS(Toggle, Control, isOn, on, off, group, onChange)
public:
    bool isOn = false;
    Ref<Object> on, off;
    Ref<ToggleGroup> group;  // the nearest above it, if not given
    Action<bool> onChange;

    /// With `tell`, handlers hear of a change. In a group this switches the one off that was on.
    void Set(bool isOn, bool tell = true);

    void Awake() override;
    void Update() override;

protected:
    void OnClick() override;

private:
    void Show();
    std::optional<bool> shown_;
};

/// Of the toggles below it at most one is on, and always one unless `mayBeNone`.
class ToggleGroup : public Component {
    FIELDS(ToggleGroup, Component, mayBeNone)
public:
    bool mayBeNone = false;
    Event<Ref<Toggle>> onChange;  // the one that is now on

    std::vector<Ref<Toggle>> Toggles() const;
    Ref<Toggle> Active() const;
};

}  // namespace engine
