#pragma once
#include "engine/core/Fields.h"

/// How the scene is blurred behind panels: in several rounds, each wider than the one before, on a smaller picture.
struct GaussianBlurParameter {
    FIELDS(GaussianBlurParameter, engine::Record, iterations, blurSpread, downSample)
    bool IsOpen = false;
    int iterations = 4;       // 0 to 4
    float blurSpread = 2.5f;  // 0.2 to 3: how much a round is wider than the last
    int downSample = 2;       // 1 to 8: how much smaller the picture is

    int DownSample() const { return std::clamp(downSample, 1, 8); }
    std::vector<float> BlurSizes() const {
        std::vector<float> sizes;
        for (int i = 0; i < std::clamp(iterations, 0, 4); ++i)
            sizes.push_back(1 + float(i) * std::clamp(blurSpread, 0.2f, 3.f));
        return sizes;
    }
    /// How wide all rounds are together; without any, the coarser picture alone blurs a little.
    float FullRadius() const {
        float squares = 0;  // deviations add up by their squares
        for (const float size : BlurSizes()) squares += size * size;
        return std::max(std::sqrt(squares), 0.5f) * float(DownSample());
    }
    /// For Graphics::sceneBlur.
    float Radius() const { return IsOpen ? FullRadius() : 0; }
};
