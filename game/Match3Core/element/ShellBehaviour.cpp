#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Effects.h"

namespace Match3Core {

/// A nut that falls like any piece but matches nothing. It shields what lies behind it from a rocket.
class ShellBehaviour : public LayeredBehaviour {
    bool MindsWholeBlocks() const override { return false; }
    void ShowHit(int before) override {
        PlaySound("nut_match");
        LayeredBehaviour::ShowHit(before);
    }
};
BEHAVIOUR(ShellBehaviour)

}  // namespace Match3Core
