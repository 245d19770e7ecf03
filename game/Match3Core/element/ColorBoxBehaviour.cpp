#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

/// Opens for matches of its own colour, and for blasts. The one in all colours opens for blasts only.
class ColorBoxBehaviour : public LayeredBehaviour {
    bool Accepts(const MatchState& hit) const override {
        if (hit.dealType != ElementDealType::None)
            return hit.dealType >= ElementDealType::FlyBomb && hit.dealType <= ElementDealType::Spoon;
        const int color = (element->type - ElementType::SameColorGreen_0) / 5 + 1;  // 5 codes for each
        return element->type != ElementType::MultiLayerColorBoxs && hit.triggerByType == color;
    }
    float Delay() const override { return 0.3f; }
    const char* Sound(int) const override { return "wood_match"; }
    void Gone() override { TargetTool::UpdateTargetState(*element->board, ElementType::MultiLayerColorBoxs); }
};
BEHAVIOUR(ColorBoxBehaviour)

}  // namespace Match3Core
