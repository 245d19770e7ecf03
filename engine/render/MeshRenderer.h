#pragma once
#include "engine/render/Drawable.h"

namespace engine {

/// Triangles of one's own making: a `mesh` that may change every frame, or a solid `model` with depth and light.
class MeshRenderer : public Drawable {
    FIELDS(MeshRenderer, Drawable, sprite)
public:
    Ref<Sprite> sprite;  ///< its whole texture is the mesh's; none is plain white
    Mesh mesh;
    std::shared_ptr<const Model> model;

    void Draw(DrawList& list) override;
};

}  // namespace engine
