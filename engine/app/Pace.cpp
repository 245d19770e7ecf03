#include "engine/app/Pace.h"

#include <SDL.h>

#include "engine/core/Application.h"

namespace engine {

Pace& Pace::Current() {
    static PerRun<Pace> pace;
    return *pace;
}

void Pace::KeepScreenOn(bool on) {
    keepsScreenOn_ = on;
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

}  // namespace engine
