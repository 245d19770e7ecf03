/*
 * Records what the game asks of the device and, where there is a screen, also passes some of it on
 * to SDL.
 */
#include "engine/services/LocalDevice.h"

#include <SDL.h>

namespace engine {

LocalDevice::LocalDevice(bool hasScreen) : hasScreen_(hasScreen) {
    if (!hasScreen) return;
    // The list starts with the most preferred locale; its text is copied before the list is freed.
    if (SDL_Locale* preferred = SDL_GetPreferredLocales()) {
        if (preferred->language) language = preferred->language;
        SDL_free(preferred);
    }
}

void LocalDevice::GoHome() {
    ++wentHome;
    if (SDL_Window* window = hasScreen_ ? SDL_GetKeyboardFocus() : nullptr) SDL_MinimizeWindow(window);
}

void LocalDevice::OpenLink(std::string_view link) {
    openedLinks.emplace_back(link);
    const bool isWebPage = link.starts_with("https://") || link.starts_with("http://");
    // Other kinds of link are only noted.
    if (hasScreen_ && isWebPage) SDL_OpenURL(openedLinks.back().c_str());
}

}  // namespace engine
