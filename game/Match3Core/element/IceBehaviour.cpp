#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/Effects.h"

namespace Match3Core {

/// Ice on the floor, up to three layers thick. Large collectables may lie below it.
class IceBehaviour : public LayeredBehaviour {
    bool MindsWholeBlocks() const override { return false; }
    void ShowHit(int before) override {
        PlaySound("ice_match");
        LayeredBehaviour::ShowHit(before);
    }
    void Gone() override { ProcessTool::GetIceCollectNum(*element->board); }
};
BEHAVIOUR(IceBehaviour)

}  // namespace Match3Core
