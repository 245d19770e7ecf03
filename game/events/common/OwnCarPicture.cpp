#include "engine/ui/Image.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

/// Shows the car of the player's that drives in duel and chase.
class OwnCarPicture : public Component {
    FIELDS(OwnCarPicture, Component, isAfterGarage)
public:
    bool isAfterGarage = false;  // an old car that is only looked at stays there

    void OnEnable() override {
        CarsDB& cars = *CarsDB::instance();
        Get<Image>()->sprite = (isAfterGarage ? cars.InWork() : cars.Active())->cardSprite;
    }
};
REGISTER(OwnCarPicture)
