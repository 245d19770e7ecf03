#include "engine/ui/Image.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

/// Shows the car that the player restores, which is the one that drives in duel and chase.
class OwnCarPicture : public Component {
    FIELDS(OwnCarPicture, Component)
public:
    void OnEnable() override { Get<Image>()->sprite = CarsDB::instance()->Active()->cardSprite; }
};
REGISTER(OwnCarPicture)
