#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"

namespace engine {

/// Where a canvas lies: on the window, in pixels and over everything that cameras see; before a camera, whose picture
/// it fills; or as it stands in the world.
ENUM(CanvasSpace, int, Overlay, Camera, World)

/// The ground on which rectangles of the interface are drawn, 1080 units high however large the window is; a wider
/// window makes it wider. A canvas below another one belongs to it and may have a place of its own in the drawing
/// order.
class Canvas : public Component {
    FIELDS(Canvas, Component, space, camera, distance, overrideSorting, sortingLayer, sortingOrder)
public:
    static constexpr float designWidth = 1920, designHeight = 1080;
    /// How high a canvas is in such a window: the design's height, or more where the design would not fit in otherwise.
    static float HeightIn(Vec2 window) { return std::max(designHeight, designWidth * window.y / window.x); }

    CanvasSpace space = CanvasSpace::Overlay;
    Ref<engine::Camera> camera;    // none: the main one
    float distance = 10;           // before the camera
    bool overrideSorting = false;  // of a canvas below another one
    SortingLayer sortingLayer;
    int sortingOrder = 0;

    /// The canvas at the top, which says where all below it lies.
    Ref<Canvas> Root() const;
    bool IsRoot() const { return !GetObject().Parent() || !GetObject().Parent()->GetInParents<Canvas>(); }
    Ref<engine::Camera> Viewer() const { return camera ? camera : Camera::Main(); }

    bool NeedsFrame() const override { return true; }
    void Awake() override;
    void OnEnable() override;
    void OnDestroy() override;
    /// Fits a canvas at the top to the window or its camera.
    void Fit();
};

}  // namespace engine
