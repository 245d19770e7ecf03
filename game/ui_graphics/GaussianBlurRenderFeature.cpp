#include "game/ui_graphics/GaussianBlurRenderFeature.h"

#include "engine/core/Application.h"
#include "engine/render/BlurRounds.h"

REGISTER(GaussianBlurRenderFeature)

using engine::Single;

void GaussianBlurRenderFeature::Awake() {
    parameter.IsOpen = Single<GaussianBlurParameter>()->IsOpen;
    *Single<GaussianBlurParameter>() = parameter;
}

/// A blur that fades out keeps the rounds that it had.
void GaussianBlurRenderFeature::LateUpdate() {
    const GaussianBlurParameter& now = *Single<GaussianBlurParameter>();
    if (!now.IsOpen) return;
    blurPass_.SetTarget(*Single<engine::BlurRounds>());
    blurPass_.Render(now);
}

void GaussianBlurRenderFeature::CustomRenderPass::Render(const GaussianBlurParameter& parameter) const {
    *currentTarget = {parameter.FullRadius(), parameter.DownSample(), parameter.BlurSizes()};
}
