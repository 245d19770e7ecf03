#include "engine/ui/Image.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

/// Shows the car of the player's that drives in duel and chase, against another one.
class OwnCarPicture : public Component {
    FIELDS(OwnCarPicture, Component, player, enemy, isAfterGarage)
public:
    Ref<Image> player, enemy;    // the enemy may be missing
    bool isAfterGarage = false;  // an old car that is only looked at stays there

    void OnEnable() override {
        CarsDB& cars = *CarsDB::instance();
        const CarsDB::Car* own = isAfterGarage ? cars.InWork() : cars.Active();
        player->sprite = own->cardSprite;
        if (enemy && enemy->sprite == own->cardSprite) enemy->sprite = cars.OtherCar(own)->cardSprite;
    }
};
REGISTER(OwnCarPicture)
