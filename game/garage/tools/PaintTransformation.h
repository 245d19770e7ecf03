#pragma once
#include "game/garage/paint/QzPaintableTexture.h"

/// One coat of a part that is sprayed, on a child of that part; it is shown while that step runs. The spray tool paints
/// the `SprayedCoat` beside it; scenes that paint into textures list those here.
class PaintTransformation : public engine::Component {
    FIELDS(PaintTransformation, engine::Component, paintableTextures, particleColor, toolVariantIndex, baseColorTexture)
public:
    std::vector<engine::Ref<QzPaintableTexture>> paintableTextures;
    std::optional<engine::Color> particleColor;         // none: that of the new coat
    int toolVariantIndex = 0;                           // 0 sand blaster, 1 paint gun
    engine::Ref<engine::TextureFile> baseColorTexture;  // what the paint gun lays on

    // --- the game itself calls none of these ---
    void RenderSphere(const QzPSphereCommand::Params& params);
    void ReleaseAll();
    void ClearTexturesToColor(engine::Color color);
    float FillPercent() const;
};
