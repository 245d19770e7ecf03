/*
 * Tests touches against a rectangle widened by margins, and draws meshes that are built anew only
 * when dirty or resized.
 */
#include "engine/ui/Graphic.h"

namespace engine {

REGISTER(TouchArea)

bool Graphic::IsTouchedAt(Vec2 local) const {
    const Rect rect = LocalRect();
    // Margins {10, 5, 20, 0} turn a 100 by 50 rectangle at (0, 0) into 130 by 55 at (-10, -5).
    return Rect{rect.position - Vec2(touchMargin), rect.size + Vec2(touchMargin) + Vec2(touchMargin.z, touchMargin.w)}
        .Contains(local);
}

void MeshGraphic::Draw(DrawList& list, const DrawStyle& given) {
    if (dirty_ || size_ != Size()) {
        dirty_ = false;
        size_ = Size();
        mesh_.Clear();
        Build(mesh_);
    }
    DrawStyle style = given;
    style.tint = given.tint * color;
    if (sprite) style.texture = sprite->texture.get();
    list.Add(mesh_, GetObject().World(), style);
}

}  // namespace engine
