/*
 * Works out how many screen refreshes a frame takes, and how long it lasts at least.
 */
#include "engine/app/Pace.h"

#include <SDL.h>

#include "engine/core/Application.h"

namespace engine {

Pace& Pace::Current() {
    static PerRun<Pace> pace;
    return *pace;
}

// At 144 Hz and 60 frames, 2.4 refreshes fit: 2 are taken, at least 11.9 ms. Without a known
// refresh rate, time alone keeps the beat.
Pace::Beat Pace::On(int refreshRate) const {
    constexpr float room = 0.002f;
    if (frameRate <= 0) return {};
    if (refreshRate <= 0) return {1, 1 / float(frameRate)};
    const float fits = float(refreshRate) / float(frameRate);
    const int refreshes = std::max(int(fits + 0.05f), 1);  // 59.94 counts as 60, though it is told as 59
    return {refreshes, std::max(float(refreshes) / float(refreshRate) - room, 0.f)};
}

void Pace::KeepScreenOn(bool on) {
    // Remembered even without video, where SDL is not asked.
    keepsScreenOn_ = on;
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

}  // namespace engine
