#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"

/// Darkens the screen except for a hole over one control, points at that, and lets only touches in the hole through.
class GuideMask : public engine::MeshGraphic {
    FIELDS(GuideMask, engine::MeshGraphic, finger, Back)
public:
    using Action = std::function<void()>;

    engine::Ref<engine::Object> finger;
    engine::Ref<engine::Object> Back;  // keeps all touches out while the hole shrinks
    engine::Event<> closed;

    /// The one that was initialised last.
    static engine::Ref<GuideMask>& Self();
    void Init();

    // Each opens a highlight. The first touch on the control closes it and runs `action`. `needTransform` is for
    // controls that a camera draws; without `isInverseTransformPoint` the hole stays where the control was laid out.
    void Play(const engine::Ref<engine::Button>& button, Action action, bool needTransform, bool isPlayDoAnim,
              engine::Vec3 fingerOffset, bool isInverseTransformPoint);
    void Play(const engine::Ref<engine::Toggle>& toggle, Action action, bool needTransform);
    void Close();
    void RefreshView();
    engine::Rect Hole() const { return {_targetMin, _targetMax - _targetMin}; }

    bool IsTouchedAt(engine::Vec2 local) const override { return !Hole().Contains(local); }
    void LateUpdate() override;

    // --- the game itself calls none of these ---
    /// Always shrinks onto the button.
    void Play(const engine::Ref<engine::Button>& button, Action action, bool needTransform, bool isShowFinger,
              bool isPlayDoAnim);

protected:
    void Build(engine::Mesh& mesh) override;

private:
    void Open(const engine::Ref<engine::Control>& control, Action action, bool needTransform);
    void Shrink(std::shared_ptr<void> block);
    void Place();
    void OnPressed();
    void OnToggled(bool) { OnPressed(); }

    engine::Ref<engine::Object> _targetArea, _target;
    engine::Vec2 _targetMin{0}, _targetMax{0};
    engine::Ref<engine::Control> control_;
    Action action_;
    bool needTransform_ = true, follows_ = true;
    engine::Vec3 fingerOffset_{0};
    float wide_ = 0;  // 1: the hole is as large as the screen
    engine::Tween shrinking_;
};

/// Is not seen, and still takes touches.
class NoDrawingRayCast : public engine::TouchArea {
    FIELDS(NoDrawingRayCast, engine::TouchArea)
};
