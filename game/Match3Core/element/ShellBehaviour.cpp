#include "game/Match3Core/element/LayeredBehaviour.h"

namespace Match3Core {

/// A nut that falls like any piece but matches nothing. It shields what lies behind it from a rocket.
class ShellBehaviour : public LayeredBehaviour {
    bool MindsWholeBlocks() const override { return false; }
    const char* Sound(int) const override { return "nut_match"; }
};
BEHAVIOUR(ShellBehaviour)

}  // namespace Match3Core
