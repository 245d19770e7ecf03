#pragma once
#include "engine/render/Mesh.h"
#include "engine/ui/Control.h"

/// What the masks of guides share.
namespace Highlight {

/// How large something is in the units of a canvas, whichever canvas it stands on.
engine::Vec2 SizeOnCanvas(const engine::Object& object);
engine::Rect BoundsIn(const engine::Object& space, const engine::Object& object);
/// Covers what lies between two rectangles.
void AddFrame(engine::Mesh& mesh, engine::Rect outer, engine::Rect hole);
/// At the lower edge there is no room for a hand: there it comes from above.
void PointAt(engine::Object& finger, engine::Vec2 place, engine::Rect screen);

/// Waits for a control that the player cannot reach just now, behind a window or on its way in. One that is gone, or
/// stays switched off, keeps nobody.
class ControlWatch {
public:
    explicit ControlWatch(engine::Ref<engine::Control> control) : control_(std::move(control)) {}
    /// Once a frame.
    bool IsLost();
    /// A press there lands on the control.
    bool IsInFront() const;

private:
    engine::Ref<engine::Control> control_;
    float missed_ = 0;
};

}  // namespace Highlight
