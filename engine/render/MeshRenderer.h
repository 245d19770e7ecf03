#pragma once
#include "engine/render/Drawable.h"

namespace engine {

/// Triangles of one's own making: a `mesh` that may change every frame, or a solid `model` with depth and light.
class MeshRenderer : public Drawable {
    FIELDS(MeshRenderer, Drawable, sprite, model, materials)
public:
    Ref<Sprite> sprite;  ///< its whole texture is the mesh's; none is plain white
    Mesh mesh;
    Ref<Model> model;

    /// What the section of the model is made of: this renderer's own choice, or else the model's.
    Ref<Material> MaterialAt(size_t section) const;
    void SetMaterial(size_t section, const Ref<Material>& material);

    void Draw(DrawList& list) override;

private:
    std::vector<Ref<Material>> materials;  ///< none where it is the model's
};

}  // namespace engine
