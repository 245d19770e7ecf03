#pragma once
#include "engine/render/MeshRenderer.h"

/// A flat mesh of rectangles, each of which shows a part of one sprite: base of floors, outlines and strips.
class QuadsRenderer : public engine::MeshRenderer {
    FIELDS(QuadsRenderer, engine::MeshRenderer)
public:
    /// Makes room; the mesh still grows beyond it.
    void InitBuffers(int maxRectangles);
    void ClearBuffers() { mesh.Clear(); }
    /// `uv` counts in parts of the sprite, from its lower left corner.
    void DrawRectangle(engine::Rect pos, engine::Rect uv, engine::Color tint = {});
};
