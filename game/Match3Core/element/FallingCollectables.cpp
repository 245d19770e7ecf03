#include "game/Match3Core/element/LayeredBehaviour.h"

namespace Match3Core {

/// They fall with the colour pieces, and nothing breaks them in flight.
class PlateBehaviour : public LayeredBehaviour {
    bool Accepts(const MatchState&) const override { return element->isDroped; }
    float Delay() const override { return 0.3f; }
    const char* Sound(int) const override { return "wood_match"; }
};
BEHAVIOUR(PlateBehaviour)

/// The gingerbread man.
class BlueVaseBehaviour : public PlateBehaviour {
    const char* Sound(int) const override { return "vase_broken"; }
};
BEHAVIOUR(BlueVaseBehaviour)

}  // namespace Match3Core
