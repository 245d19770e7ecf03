#include "game/Match3Core/element/LayeredBehaviour.h"

namespace Match3Core {

/// Only what strikes from beside or from a blast chips it.
class StoneBehaviour : public LayeredBehaviour {
    bool Accepts(const MatchState& hit) const override { return hit.dealType != ElementDealType::Match; }
    float Delay() const override { return 0.3f; }
    const char* Sound(int) const override { return IsCanDestroy() ? nullptr : "stonevswood"; }
};
BEHAVIOUR(StoneBehaviour)

}  // namespace Match3Core
