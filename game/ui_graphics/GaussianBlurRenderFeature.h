#pragma once
#include "engine/Engine.h"
#include "game/framework/postprocess/GaussianBlurParameter.h"

namespace engine {
struct BlurRounds;
}

/// Makes the blur behind panels in the rounds that the scene's designer has set.
class GaussianBlurRenderFeature : public engine::Component {
    FIELDS(GaussianBlurRenderFeature, engine::Component, parameter)
public:
    /// Tells the renderer how to blur the picture of the cameras that take part.
    class CustomRenderPass {
    public:
        void SetTarget(engine::BlurRounds& rounds) { currentTarget = &rounds; }
        void Render(const GaussianBlurParameter& parameter) const;

    private:
        engine::BlurRounds* currentTarget = nullptr;
    };

    GaussianBlurParameter parameter;  // to begin with; from then on `Single<GaussianBlurParameter>()` counts

    void Awake() override;
    void LateUpdate() override;

private:
    CustomRenderPass blurPass_;
};
