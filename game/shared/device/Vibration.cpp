#include "game/shared/device/Vibration.h"

#include "engine/core/Application.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/settings/SaveManager.h"

using namespace engine;

/// The device, or null when nothing shall be felt. The setting says that vibration is off.
static Device* Hand() {
    const bool off = !GameModule::SaveManager || GameModule::SaveManager->GetBool("Vibration", true);
    return off ? nullptr : Application::Current().services->device.get();
}

void Vibration::Vibrate(VibrationType type) {
    if (Device* hand = Hand()) hand->Impact(HapticImpact(type));
}
void Vibration::Vibrate(int64_t milliseconds, int amplitude) {
    if (Device* hand = Hand()) hand->Vibrate(milliseconds, amplitude);
}
void Vibration::StopVibrate() {
    if (Device* hand = Hand()) hand->StopVibrating();
}
