#include "game/match3_classic/model/SpriteSortingSettings.h"

#include "engine/render/Drawable.h"

namespace QzMatch3 {

void SpriteSortingSettings::Set(engine::Drawable* renderer) const {
    if (!renderer) return;
    renderer->sortingLayer.id = sortingLayerId;
    renderer->sortingOrder = sortingOrder;
}

}  // namespace QzMatch3
