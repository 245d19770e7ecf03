// No scene has one: a camera that is to draw over another's picture stands in that one's `stack`.
#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Camera.h"

/// Draws its object's camera over the picture of the navigation's camera: that is how a room that was loaded as a
/// scene of its own comes behind the same interface.
class HalvexCameraFix : public engine::Component {
    FIELDS(HalvexCameraFix, engine::Component)
    engine::Ref<engine::Camera> baseCamera, overlapCamera;

    void OnEnable() override;
    void OnDisable() override;
};

/// The same for a camera that is to see nothing but the room.
class HalvexCameraAssist : public HalvexCameraFix {
    FIELDS(HalvexCameraAssist, HalvexCameraFix)
    void OnEnable() override;
};

/// Scenes know it by this name too.
class HalvexCameraAssistFix : public HalvexCameraAssist {
    FIELDS(HalvexCameraAssistFix, HalvexCameraAssist)
};
