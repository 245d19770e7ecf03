#pragma once
#include "game/garage/cars/CarsDB.h"
#include "game/shared/navigation/NavigationManager.h"

/// All cars of the catalogue: those that are finished, the one in work, those to come. From here the player goes back to
/// any of them that is open.
class SelectCarScreen : public QzMatch3::UILayer {
    FIELDS(SelectCarScreen, QzMatch3::UILayer)
public:
    /// With the car that was just finished and the one that it opened, if any: that one is shown first.
    void Show(CarsDB::Car* passedCar = nullptr, CarsDB::Car* unlockedCar = nullptr);
};
