#include "game/framework/ui/launch/ApplicationQuitPanel.h"

#include "engine/core/Application.h"

REGISTER(ApplicationQuitPanel)

void ApplicationQuitPanel::Quit() { engine::Application::Current().Quit(); }
