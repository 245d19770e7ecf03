#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Effects.h"

namespace Match3Core {

/// A crate; thick ones are tied up with a rope.
class BoxBehaviour : public LayeredBehaviour {
    void ShowHit(int before) override {
        PlaySound(before > ElementType::Box_2 ? "wood_match_rope" : "wood_match");
        LayeredBehaviour::ShowHit(before);
    }
};
BEHAVIOUR(BoxBehaviour)

}  // namespace Match3Core
