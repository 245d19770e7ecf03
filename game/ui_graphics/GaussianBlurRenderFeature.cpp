#include "game/ui_graphics/GaussianBlurRenderFeature.h"

#include "engine/core/Application.h"
#include "engine/render/BlurRounds.h"

REGISTER(GaussianBlurRenderFeature)

using engine::Single;

void GaussianBlurRenderFeature::Awake() {
    parameter.IsOpen = Single<GaussianBlurParameter>()->IsOpen;
    *Single<GaussianBlurParameter>() = parameter;
}

void GaussianBlurRenderFeature::LateUpdate() {
    const GaussianBlurParameter& now = *Single<GaussianBlurParameter>();
    if (now.IsOpen) *Single<engine::BlurRounds>() = {now.FullRadius(), now.DownSample(), now.BlurSizes()};
}
