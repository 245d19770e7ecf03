#include "game/match3_classic/views/BoardEffects.h"

#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/render/TextMesh.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

}  // namespace QzMatch3
