#pragma once
#include "engine/ui/Label.h"

/// Counts the frames of every half second.
class UpdateFrame : public engine::Component {
    FIELDS(UpdateFrame, engine::Component, m_Text, showFPS)
    engine::Ref<engine::Label> m_Text;
    bool showFPS = false;

    void Awake() override { GetObject().KeepAcrossScenes(); }
    void Update() override;

private:
    int frames_ = 0;
    double periodEnd_ = 0.5;
};

/// Shows the mean rate of the last frames.
class FPSDisplay : public engine::Component {
    FIELDS(FPSDisplay, engine::Component, label, iterationsBeforeDisplay)
    engine::Ref<engine::Label> label;
    int iterationsBeforeDisplay = 1;

    void Update() override;

private:
    float sum_ = 0;
    int frames_ = 0;
};
