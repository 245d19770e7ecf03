#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

/// A match beside it opens the door; it takes a blast to clear the rest away.
class CatHouseBehaviour : public LayeredBehaviour {
    bool Accepts(const MatchState& hit) const override {
        return element->color == ElementType::CatNest_1 || hit.dealType != ElementDealType::None;
    }
    float Delay() const override { return 0.3f; }
    void Gone() override { TargetTool::UpdateTargetState(*element->board, ElementType::CatNest_1); }
};
BEHAVIOUR(CatHouseBehaviour)

}  // namespace Match3Core
