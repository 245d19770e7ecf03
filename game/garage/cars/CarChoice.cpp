/*
 * Carries out the choice of a car: a refused one only makes a sound, an accepted one becomes the
 * selected room before its screen closes.
 */
#include "game/garage/cars/CarChoice.h"

#include "game/framework/ui/LoadingPanel.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

void ViewCar(const CarsDB::Car& car, const Component& from, bool behindCurtain) {
    if (!car.isOpen() && !Single<Match3Core::TestConfig>()->isEnableDebug)
        return QzSoundSystem::Play(SFXType::CancelPress);
    QzSoundSystem::Play(SFXType::FlyIn);
    RoomsBackend::instance()->SetSelectedRoomIndex(CarsDB::instance()->IndexOf(&car));
    // It may run after this function has returned, so it holds a Ref instead of `from`, and pops
    // only if that object is still on the top screen.
    const auto leave = [object = Ref<Object>(&from.GetObject())] {
        const auto screens = QzMatch3::NavigationManager::instance();
        const auto* top = screens ? screens->CurrentScreen() : nullptr;
        if (top && object && object->IsWithin(top->gameObject.Get())) screens->Pop(true);  // the garage loads the car
    };
    if (behindCurtain)
        LoadingPanel::Instance()->PlaySwitchAnim(0.2f, leave);
    else
        leave();
}
