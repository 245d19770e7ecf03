#include "game/framework/ui/launch/ApplicationQuitPanel.h"

#include "engine/core/Application.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/persistence/cloud/CloudSave.h"

REGISTER(ApplicationQuitPanel)

void ApplicationQuitPanel::OnOpen(const PanelData&) {
    using Garage = CloudSave::Garage;
    const std::map<Garage, const char*> messages{
        {Garage::Kept, "GarageKept"}, {Garage::Arrived, "GarageArrived"}, {Garage::Begun, "GarageBegun"}};
    message->SetKey(messages.at(CloudSave::instance()->GetGarage()));
    // It opens by itself, over the button that signs in: whoever presses that once more does not mean this one.
    After(0.5f, [block = MaskPanel::Block()] {});
}

void ApplicationQuitPanel::Quit() { engine::Application::Current().Quit(); }
