#pragma once
#include "game/garage/cars/CarsDB.h"

/// The car that was just finished, and the one that it opened, if any.
struct ChangeCarArguments {
    CarsDB::Car *passedCar = nullptr, *unlockedCar = nullptr;
};

/// Leaves the screen of `from` for the garage with that car, unless the car is not open yet.
void ViewCar(const CarsDB::Car& car, const engine::Component& from, bool behindCurtain);

/// A picture of what is still to come shows only its shape.
constexpr engine::Color silhouette{0.16f, 0.13f, 0.27f, 1};
