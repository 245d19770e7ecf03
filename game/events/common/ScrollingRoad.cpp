#include "game/events/common/ScrollingRoad.h"

#include "engine/Engine.h"

REGISTER(ScrollingRoad)

void ScrollingRoad::Update() {
    const float behind = (driven ? GetObject().ToLocal(driven->Position()).z : 0) - length * 0.2f;
    for (const auto& piece : GetObject().Children()) {
        engine::Vec3 place = piece->LocalPosition();
        place.z -= speed * engine::Time::Delta();
        if (place.z < behind) place.z += length;
        piece->SetLocalPosition(place);
    }
}
