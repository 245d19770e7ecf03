#pragma once
#include "engine/core/Application.h"
#include "engine/render/Graphics.h"

namespace engine {

/// Asks everything to draw itself, and makes no picture of it. A headless run asks nothing, and would pass a fault
/// there.
inline void DrawUnseen() {
    Application& application = Application::Current();
    application.draw();
    application.graphics->list.Clear();
    application.graphics->fonts.BeginFrame();
}

}  // namespace engine
