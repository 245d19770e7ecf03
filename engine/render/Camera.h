#pragma once
#include "engine/core/Component.h"
#include "engine/core/Layers.h"
#include "engine/render/DrawList.h"

namespace engine {

/// Looks along its object's z axis: x runs to the right, y up and z into the picture.
class Camera : public Component {
    FIELDS(Camera, Component, orthographic, size, fieldOfView, keepWidth, nearPlane, farPlane, layers, order, clear,
           background, postProcessing, overlay, stack)
public:
    Camera();
    ~Camera() override;

    bool orthographic = true;
    float size = 5.4f;       ///< orthographic: half the picture's height, in units
    float fieldOfView = 60;  ///< perspective: from bottom to top, in degrees
    bool keepWidth = false;  ///< shows as much across as in a 16:9 window, however narrow this one is
    float nearPlane = 0.1f, farPlane = 1000;
    LayerMask layers;   ///< of the objects it sees
    float order = 0;    ///< later ones draw over earlier ones
    bool clear = true;  ///< fill with the background first
    Color background{0, 0, 0, 1};
    Rect viewport{{0, 0}, {1, 1}};          ///< part of the window
    bool postProcessing = true;             ///< takes part in the blur behind panels (Graphics::sceneBlur)
    bool overlay = false;                   ///< draws only from within the stack of another camera
    std::vector<Ref<Camera>> stack;         ///< drawn over this one's picture, in this order
    std::shared_ptr<RenderTexture> target;  ///< none: the window

    /// The first one shown that is tagged "MainCamera", or else the first one shown.
    static Ref<Camera> Main();

    Mat4 Matrix() const;  ///< from the world to clip space
    /// Window pixels from the lower left corner, and the distance from the camera.
    Vec3 ToScreen(Vec3 world) const;
    /// The place that a pixel shows at a distance from the camera.
    Vec3 ToWorld(Vec2 pixel, float distance) const;
    /// The place that a pixel shows on the plane z = `depth` of the world.
    Vec3 ToPlane(Vec2 pixel, float depth = 0) const;

    static void ViewAll(DrawList& list);

private:
    Vec2 TargetSize() const;
    float HalfHeight() const;  // of the picture: in units, or one unit away from a camera with perspective
    void AddView(DrawList& list, float order) const;
};

}  // namespace engine
