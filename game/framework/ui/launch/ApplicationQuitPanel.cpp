#include "game/framework/ui/launch/ApplicationQuitPanel.h"

#include "engine/core/Application.h"
#include "game/persistence/cloud/CloudSave.h"

REGISTER(ApplicationQuitPanel)

void ApplicationQuitPanel::OnOpen(const PanelData&) {
    using Garage = CloudSave::Garage;
    const std::map<Garage, const char*> messages{
        {Garage::Kept, "GarageKept"}, {Garage::Arrived, "GarageArrived"}, {Garage::Begun, "GarageBegun"}};
    message->SetKey(messages.at(CloudSave::instance()->GetGarage()));
}

void ApplicationQuitPanel::Quit() { engine::Application::Current().Quit(); }
