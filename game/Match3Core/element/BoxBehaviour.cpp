#include "game/Match3Core/element/LayeredBehaviour.h"

namespace Match3Core {

/// A crate; thick ones are tied up with a rope.
class BoxBehaviour : public LayeredBehaviour {
    const char* Sound(int before) const override {
        return before > ElementType::Box_2 ? "wood_match_rope" : "wood_match";
    }
};
BEHAVIOUR(BoxBehaviour)

}  // namespace Match3Core
