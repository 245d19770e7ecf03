#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Action.h"
#include "engine/ui/Touches.h"

namespace engine {

/// Base of what can be pressed. Its face (the child "Face", or else the whole object) gives way under the finger in the
/// same frame and springs back; the object itself stays as it is, for its owner to move and scale.
class Control : public Component, public TouchHandler {
    FIELDS(Control, Component, interactable, sound, face, Click)
public:
    bool interactable = true;
    std::string sound = "click";
    Ref<Object> face;

    /// Itself, and allowed by the groups above it.
    bool IsInteractable() const;
    /// Does what a tap does, sound and all.
    void Click();
    /// Plays the sounds of all controls; the game's sound player sets it for this run.
    static std::function<void(const std::string& sound)>& Sounds();

    void Awake() override;
    void OnDisable() override;
    void OnTouchDown(const Touch&) override;
    void OnTouchUp(const Touch&) override;
    void OnTouchLeave(const Touch&) override { Press(false); }
    void OnTouchReturn(const Touch& touch) override { OnTouchDown(touch); }
    void OnTap(const Touch&) override;

protected:
    virtual void OnClick() = 0;
    virtual void OnPressed() {}  // its state `IsDown` changed
    bool IsDown() const { return down_; }

private:
    void Press(bool down);

    bool down_ = false;
    Vec3 rest_{1};
    Tween squash_;
};

}  // namespace engine
