#include "engine/ui/Image.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

/// Shows the car of the player's that drives in duel and chase, against another one.
class OwnCarPicture : public Component {
    FIELDS(OwnCarPicture, Component, player, enemy, isAfterGarage)
public:
    Ref<Image> player, enemy;    // the enemy may be missing
    bool isAfterGarage = false;  // an old car that is only looked at stays there

    void Awake() override {
        if (enemy) usualEnemy_ = enemy->sprite;
    }
    void OnEnable() override {
        CarsDB& cars = *CarsDB::instance();
        const CarsDB::Car* own = isAfterGarage ? cars.InWork() : cars.Active();
        player->sprite = own->cardSprite;
        if (enemy) enemy->sprite = usualEnemy_ == own->cardSprite ? cars.OtherCar(own)->cardSprite : usualEnemy_;
    }

private:
    Ref<Sprite> usualEnemy_;
};
REGISTER(OwnCarPicture)
