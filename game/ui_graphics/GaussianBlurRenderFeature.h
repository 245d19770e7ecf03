#pragma once
#include "game/framework/postprocess/GaussianBlurParameter.h"

/// Makes the blur behind panels in the rounds that the scene's designer has set.
class GaussianBlurRenderFeature : public engine::Component {
    FIELDS(GaussianBlurRenderFeature, engine::Component, parameter)
public:
    GaussianBlurParameter parameter;  // to begin with; from then on `Single<GaussianBlurParameter>()` counts

    void Awake() override;
    void LateUpdate() override;
};
