#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"

namespace Match3Core {

/// Ice on the floor, up to three layers thick. Large collectables may lie below it.
class IceBehaviour : public LayeredBehaviour {
    bool MindsWholeBlocks() const override { return false; }
    const char* Sound(int) const override { return "ice_match"; }
    void Gone() override { ProcessTool::GetIceCollectNum(*element->board); }
};
BEHAVIOUR(IceBehaviour)

}  // namespace Match3Core
