// The game itself calls none of these: what is sprayed is the SprayedCoat beside it.
#include "game/garage/tools/PaintTransformation.h"

REGISTER(PaintTransformation)

void PaintTransformation::ClearTexturesToColor(engine::Color color) {
    // Cleared first, so that the materials receive a texture that already has its colour.
    for (const auto& texture : paintableTextures) {
        texture->ClearToColor(color);
        texture->ApplyRenderTextureToMaterials();
    }
}

void PaintTransformation::RenderSphere(const QzPSphereCommand::Params& params) {
    for (const auto& texture : paintableTextures) texture->RenderSphere(params);
}

float PaintTransformation::FillPercent() const {
    float sum = 0;
    for (const auto& texture : paintableTextures) sum += texture->PaintInPercentage();
    // A plain mean that ignores the size of the textures: 1 and 0.5 give 0.75. An empty list
    // counts as full, which also avoids dividing by zero.
    return paintableTextures.empty() ? 1 : sum / float(paintableTextures.size());
}

void PaintTransformation::ReleaseAll() {
    // The materials let go of the texture before it is released, so none is left pointing at a
    // released one.
    for (const auto& texture : paintableTextures) {
        texture->RemoveRenderTextureFromMaterials();
        texture->ReleaseRenderTexture();
    }
}
