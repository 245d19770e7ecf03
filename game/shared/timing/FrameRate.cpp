#include "game/shared/timing/FrameRate.h"

#include "engine/core/Time.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(UpdateFrame)
REGISTER(FPSDisplay)

void UpdateFrame::Update() {
    constexpr double period = 0.5;
    if (!showFPS) return;
    ++frames_;
    if (Time::RealNow() <= periodEnd_) return;
    QzUtil::ChangeText(m_Text, int(frames_ / period));
    frames_ = 0;
    periodEnd_ += period;
}

void FPSDisplay::Update() {
    iterationsBeforeDisplay = std::max(iterationsBeforeDisplay, 1);
    if (frames_ >= iterationsBeforeDisplay) {
        QzUtil::ChangeText(label, std::lround(sum_ / float(frames_)));
        sum_ = 0;
        frames_ = 0;
    }
    sum_ += 1 / Time::RealDelta();
    ++frames_;
}
