#include "engine/render/MeshRenderer.h"

namespace engine {

REGISTER(MeshRenderer)

void MeshRenderer::Draw(DrawList& list) {
    DrawStyle style = Style(list);
    style.texture = sprite ? sprite->texture.get() : nullptr;
    if (model) list.Add(*model, GetObject().World(), style);
    list.Add(mesh, GetObject().World(), style);
}

}  // namespace engine
