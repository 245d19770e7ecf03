#pragma once
#include "engine/render/MeshRenderer.h"
#include "game/ui_graphics/DistortedImageRenderer.h"

/// A framed picture with free corners that stands in a scene. As a pixel of its sprite is one unit long, its object
/// is usually scaled by 0.01. Changes are seen after CreateGeometry.
class DistortedSprite : public engine::MeshRenderer {
    FIELDS(DistortedSprite, engine::MeshRenderer, distortedImageRenderer, CreateGeometry)
    DistortedImageRenderer distortedImageRenderer;

    void Awake() override { CreateGeometry(); }
    void CreateGeometry();

    // --- the game itself calls none of these ---
    // The corners; nothing is rebuilt.
    void bl(engine::Vec3 at) { distortedImageRenderer.bl = at; }
    void tl(engine::Vec3 at) { distortedImageRenderer.tl = at; }
    void br(engine::Vec3 at) { distortedImageRenderer.br = at; }
    void tr(engine::Vec3 at) { distortedImageRenderer.tr = at; }
};
