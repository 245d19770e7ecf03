#include "game/framework/ui/launch/ApplicationQuitPanel.h"

#include "engine/core/Application.h"
#include "game/persistence/cloud/CloudSave.h"

REGISTER(ApplicationQuitPanel)

void ApplicationQuitPanel::OnOpen(const PanelData&) {
    message->SetKey(CloudSave::instance()->HasRestored() ? "GarageArrived" : "GarageKept");
}

void ApplicationQuitPanel::Quit() { engine::Application::Current().Quit(); }
