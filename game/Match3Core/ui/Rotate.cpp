#include "game/Match3Core/ui/Rotate.h"

#include "engine/core/Time.h"

namespace Match3Core {

REGISTER(Rotate)

void Rotate::Update() {
    GetObject().SetLocalAngles(GetObject().LocalAngles() + engine::Vec3(0, 0, speed * engine::Time::Delta()));
}

}  // namespace Match3Core
