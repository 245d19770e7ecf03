#pragma once
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"

namespace QzMatch3 {

/// The floor of a level together with its frame, for designers who try out art. `sprite` is the floor's, of which a
/// cell shows the lower left quarter.
class TilesRenderer : public QuadsRenderer {
    FIELDS(TilesRenderer, QuadsRenderer, slotSize, borderSize, frameSprite, ShowLevel)
public:
    float slotSize = 1, borderSize = 0.25f;
    engine::Ref<engine::Sprite> frameSprite;  // like classic/frame_board
    engine::Mesh frameMesh;

    /// The first level of the level list.
    void ShowLevel();
    void Show(const LevelDefinition& level);
    void Draw(engine::DrawList& list) override;

private:
    /// A spot of the frame's picture that is solid: it lies below each cell, so that the floor may be translucent.
    static engine::Rect SolidRectMask() { return {engine::Vec2(0.21f), engine::Vec2(0.00625f)}; }
    void DrawOfFrame(engine::Rect pos, engine::Rect uv);
};

}  // namespace QzMatch3
