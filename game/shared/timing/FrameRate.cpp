#include "game/shared/timing/FrameRate.h"

#include "engine/app/Pace.h"
#include "engine/core/Time.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(UpdateFrame)
REGISTER(FPSDisplay)

void UpdateFrame::Awake() {
    GetObject().KeepAcrossScenes();
    Pace::Current().frameRate = FPS;
    m_FpsNextPeriod = Time::RealNow() + fpsMeasurePeriod;
}

void UpdateFrame::Update() {
    if (!showFPS) return;
    ++m_FpsAccumulator;
    if (Time::RealNow() <= m_FpsNextPeriod) return;
    QzUtil::ChangeText(m_Text, int(std::exchange(m_FpsAccumulator, 0) / fpsMeasurePeriod));
    m_FpsNextPeriod += fpsMeasurePeriod;
}

void FPSDisplay::Update() {
    Pace::Current().frameRate = targetFrameRate;
    iterationsBeforeDisplay = std::max(iterationsBeforeDisplay, 1);
    if (frames_ >= iterationsBeforeDisplay) {
        QzUtil::ChangeText(label, std::lround(sum_ / float(frames_)));
        sum_ = 0;
        frames_ = 0;
    }
    sum_ += 1 / Time::RealDelta();
    ++frames_;
}
