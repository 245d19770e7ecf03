#pragma once
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"

namespace QzMatch3 {

/// Outlines to borrow, such as for a hint.
class SlotsRendererPool : public engine::Component {
    FIELDS(SlotsRendererPool, engine::Component, parent, prefab, resetScale, resetPosition)
public:
    engine::Ref<engine::Object> parent;
    engine::Ref<TilesBorderRenderer> prefab;
    bool resetScale = true, resetPosition = true;

    engine::Ref<TilesBorderRenderer> Next();
    void ReturnRenderer(const engine::Ref<TilesBorderRenderer>& renderer);

private:
    std::vector<engine::Ref<TilesBorderRenderer>> availableBorderRenderers;  // the last one is next
};

}  // namespace QzMatch3
