#pragma once
#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

/// The ice around a piece, of the kind IceCube_0 (one layer) or IceCube_1. It takes every hit until it breaks, and the
/// piece cannot be swapped meanwhile. None for another kind.
engine::Ref<ElementFlag> MakeIceCube(int type);

}  // namespace Match3Core
