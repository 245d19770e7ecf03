#pragma once
#include "game/shared/view/QuadsRenderer.h"

namespace QzMatch3 {

/// A strip along which a sprite repeats, and may run. Sprites share their texture, so the strip is cut where one ends.
class TiledSpriteRenderer : public QuadsRenderer {
    FIELDS(TiledSpriteRenderer, QuadsRenderer)
public:
    void ClearAndInit(int numRectangles);
    /// The height of `uv` says how often the sprite repeats.
    void DrawRectangle(engine::Rect pos, engine::Rect uv) { rectangles_.push_back({pos, uv}); }
    void CopyToMesh();
    /// In heights of the sprite; more moves the picture down.
    void SetTextureOffset(float offset);

private:
    std::vector<std::pair<engine::Rect, engine::Rect>> rectangles_;
    float offset_ = 0;
};

}  // namespace QzMatch3
