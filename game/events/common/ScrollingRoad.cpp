#include "game/events/common/ScrollingRoad.h"

#include "engine/Engine.h"

REGISTER(ScrollingRoad)

void ScrollingRoad::Update() {
    for (const auto& piece : GetObject().Children()) {
        engine::Vec3 place = piece->LocalPosition();
        place.z -= speed * engine::Time::Delta();
        if (place.z < -length * 0.2f) place.z += length;
        piece->SetLocalPosition(place);
    }
}
