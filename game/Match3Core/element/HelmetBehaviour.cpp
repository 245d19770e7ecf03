#include "game/Match3Core/element/LayeredBehaviour.h"

namespace Match3Core {

class HelmetBehaviour : public LayeredBehaviour {
    float Delay() const override { return 0.3f; }
    const char* Sound(int) const override { return "helmet"; }
};
BEHAVIOUR(HelmetBehaviour)

}  // namespace Match3Core
