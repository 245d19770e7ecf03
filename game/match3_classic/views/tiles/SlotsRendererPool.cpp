/*
 * Lends outlines and takes them back, cloning the prefab only when no usable one is waiting.
 */
#include "game/match3_classic/views/tiles/SlotsRendererPool.h"

#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(SlotsRendererPool)

engine::Ref<TilesBorderRenderer> SlotsRendererPool::Next() {
    engine::Ref<TilesBorderRenderer> next;
    if (!availableBorderRenderers.empty()) {
        next = availableBorderRenderers.back();
        availableBorderRenderers.pop_back();
    }
    // Also reached when the entry just taken is null. Scale and position are reset on new clones
    // only; a returned renderer keeps its own.
    if (!next) {
        next = engine::Clone(prefab, parent);
        if (resetScale) next->GetObject().SetLocalScale(1);
        if (resetPosition) next->GetObject().SetLocalPosition(engine::Vec3(0));
    }
    QzUtil::Show(next);
    return next;
}

void SlotsRendererPool::ReturnRenderer(const engine::Ref<TilesBorderRenderer>& renderer) {
    // A renderer listed twice would be lent to two borrowers at once.
    if (!renderer || std::ranges::count(availableBorderRenderers, renderer) > 0) return;
    QzUtil::Hide(renderer);
    availableBorderRenderers.push_back(renderer);
}

}  // namespace QzMatch3
