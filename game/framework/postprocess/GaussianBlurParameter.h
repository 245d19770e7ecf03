#pragma once
#include <algorithm>
#include <cmath>

/// How the scene is blurred behind panels: in several rounds, each wider than the one before, on a smaller picture.
struct GaussianBlurParameter {
    bool IsOpen = false;
    int iterations = 4;       // 0 to 4
    float blurSpread = 2.5f;  // 0.2 to 3: how much a round is wider than the last
    int downSample = 2;       // 1 to 8: how much smaller the picture is

    /// The one blur that comes to the same, for Graphics::sceneBlur.
    float Radius() const {
        float squares = 0;  // deviations add up by their squares
        for (int i = 0; IsOpen && i < std::clamp(iterations, 0, 4); ++i) {
            const float width = 1 + float(i) * std::clamp(blurSpread, 0.2f, 3.f);
            squares += width * width;
        }
        return std::sqrt(squares) * float(std::clamp(downSample, 1, 8));
    }
};
