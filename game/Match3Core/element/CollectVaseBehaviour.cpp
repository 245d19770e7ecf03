#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"

namespace Match3Core {

/// A large collectable below the floor. It is free once no floor is left over any of its cells.
class CollectVaseBehaviour : public ElementBehaviour {
    void InitRenderer(const InitRenderInfo& made) override {
        const IntVector2 size = ProcessTool::SizeOfCollectable(made.color);
        for (int x = 0; x < size.x; ++x)
            for (int y = 0; y < size.y; ++y)
                if (Cell* cell = made.board->GetCell({element->col + x, element->row - y})) cell->isInVase = true;
    }
};
BEHAVIOUR(CollectVaseBehaviour)

}  // namespace Match3Core
