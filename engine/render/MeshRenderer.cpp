/*
 * Draws the renderer's own mesh first and then the model section by section, looking up a material
 * for each one.
 */
#include "engine/render/MeshRenderer.h"

namespace engine {

REGISTER(MeshRenderer)

Ref<Material> MeshRenderer::MaterialAt(size_t section) const {
    // An empty entry counts as no choice and falls through to `material`, then to the model's own.
    if (section < materials.size() && materials[section]) return materials[section];
    if (material || !model || section >= model->Sections().size()) return material;
    return model->Sections()[section].material;
}

void MeshRenderer::SetMaterial(size_t section, const Ref<Material>& material) {
    // Growing leaves empty entries in between, which MaterialAt passes over.
    if (section >= materials.size()) materials.resize(section + 1);
    materials[section] = material;
}

void MeshRenderer::Draw(DrawList& list) {
    DrawStyle style = Style(list);
    style.texture = sprite ? sprite->texture.get() : nullptr;
    list.Add(mesh, GetObject().World(), style);
    if (!model) return;
    for (size_t i = 0; i < model->Sections().size(); ++i) {
        style.material = MaterialAt(i).Get();  // someone holds it: this renderer or the model
        list.Add(*model, i, GetObject().World(), style);
    }
}

}  // namespace engine
