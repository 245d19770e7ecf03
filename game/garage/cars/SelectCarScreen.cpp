#include "game/garage/cars/SelectCarScreen.h"

REGISTER(SelectCarScreen)

void SelectCarScreen::Show(CarsDB::Car* passedCar, CarsDB::Car* unlockedCar) {}
