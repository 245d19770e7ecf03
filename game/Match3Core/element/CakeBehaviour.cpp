#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

/// Every hit eats a slice.
class CakeBehaviour : public CoverOfFour, public Detailed {
    void InitRenderer(const InitRenderInfo&) override { element->sprite = "match3/Cake"; }
    bool MindsWholeBlocks() const override { return false; }
    void Struck(const MatchState&, int) override { TargetTool::UpdateTargetState(*element->board, ElementType::Cake1); }
    std::vector<Detail> Details() const override {
        std::vector<Detail> slices;  // around the middle of the plate
        for (int i = 0; i < elementLevel; ++i)
            slices.push_back({"match3/CakeSlice", {0.5f, -0.52f}, 0.84f, 45.0f * float(i)});
        return slices;
    }
};
BEHAVIOUR(CakeBehaviour)

}  // namespace Match3Core
