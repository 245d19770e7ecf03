#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

/// Every hit eats a slice.
class CakeBehaviour : public CoverOfFour, public Detailed {
    bool MindsWholeBlocks() const override { return false; }
    void Struck(const MatchState&, int) override { TargetTool::UpdateTargetState(*element->board, ElementType::Cake1); }
    std::vector<Detail> Details() const override {
        std::vector<Detail> slices;
        for (int i = std::max(0, elementLevel); i-- > 0;)  // the front row is eaten last
            slices.push_back({"match3/CakeSlice", {-0.07f + 0.38f * float(i % 4), i < 4 ? -1.05f : -0.6f}, 0.62f});
        return slices;
    }
};
BEHAVIOUR(CakeBehaviour)

}  // namespace Match3Core
