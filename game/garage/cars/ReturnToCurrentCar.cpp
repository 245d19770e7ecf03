#include "game/garage/cars/ReturnToCurrentCar.h"

#include "game/framework/ui/LoadingPanel.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"

REGISTER(ReturnToCurrentCar)

using QzMatch3::NavigationManager;

void ReturnToCurrentCar::Init() {
    CarsDB& cars = *CarsDB::instance();
    const CarsDB::Car* current = cars.FixingCar() ? cars.FixingCar() : &cars.carsList.back();
    curIndex = cars.IndexOf(current);
    QzUtil::SetActive(child, !current->isSceneLoaded());
}

/// The choice is made here and not before: until then prices and voices are those of the car on show.
void ReturnToCurrentCar::BackToCurrentCar() {
    LoadingPanel::Instance()->PlaySwitchAnim(0.2f, [index = curIndex] {
        RoomsBackend::instance()->SetSelectedRoomIndex(index);
        NavigationManager& screens = *NavigationManager::instance();
        if (screens.history.size() > 1) screens.Pop(true);
        AssembleCarScreen::Instance()->Init();
    });
}
