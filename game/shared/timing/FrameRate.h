#pragma once
#include "engine/ui/Label.h"

/// Counts the frames of every half second.
class UpdateFrame : public engine::Component {
    FIELDS(UpdateFrame, engine::Component, m_Text, FPS, showFPS)
    engine::Ref<engine::Label> m_Text;
    int FPS = 60;  // the rate that the game is to keep
    bool showFPS = false;

    void Awake() override;
    void Update() override;

private:
    static constexpr double fpsMeasurePeriod = 0.5;

    int m_FpsAccumulator = 0;
    double m_FpsNextPeriod = 0;
};

/// Shows the mean rate of the last frames.
class FPSDisplay : public engine::Component {
    FIELDS(FPSDisplay, engine::Component, label, iterationsBeforeDisplay, targetFrameRate)
    engine::Ref<engine::Label> label;
    int iterationsBeforeDisplay = 1;
    int targetFrameRate = 60;  // the rate that the game is to keep

    void Update() override;

private:
    float sum_ = 0;
    int frames_ = 0;
};
